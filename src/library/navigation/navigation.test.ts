import { describe, expect, it } from 'vitest';
import { filterNavSections, navFlagsFromConfig, type NavFlagInput } from '@/core/navigation/filterNavSections';
import type { PublicConfig } from '@/core/portal/publicConfig';
import { partitionMobileNavItems } from './partitionMobileNavItems';

const ids = (input: NavFlagInput, platform: string) => filterNavSections(input, { platform }).map(({ id }) => id);

describe('filterNavSections', () => {
  it.each<[PublicConfig | undefined, string[]]>([
    [undefined, ['chat']],
    [{ imageStudio: { enabled: true }, knowledgebaseEnabled: true }, ['chat', 'studio', 'knowledgebase']],
    [{ imageStudio: { enabled: true }, featureFlags: { secureMediaStudio: false } }, ['chat']],
    [{ knowledgebaseEnabled: true, featureFlags: { knowledgebase: false, agentManagement: true } }, ['chat', 'agents']],
    [{ solutionHub: { enabled: true }, teamMembersEnabled: true }, ['chat', 'team', 'solutions']],
  ])('lists for the configuration %j: %j', (config, expected) => {
    expect(ids(navFlagsFromConfig(config), 'native')).toEqual(expected);
  });

  it.each<[NavFlagInput, string, string[]]>([
    [{ flags: { agentManagement: 'true', knowledgebase: 1 } }, 'native', ['chat']],
    [{ flags: { teamMembers: false, solutionHub: true }, teamMembersEnabled: true }, 'native', ['chat', 'team']],
    [{ flags: { research: true, creatorStudio: true }, creatorStudioEnabled: true }, 'native', ['chat']],
    [{ flags: { research: true, creatorStudio: true } }, 'web', ['chat', 'research', 'settings']],
    [{ flags: { creatorStudio: true }, creatorStudioEnabled: true }, 'web', ['chat', 'creator', 'settings']],
  ])('lists for %j on %s: %j', (input, platform, expected) => {
    expect(ids(input, platform)).toEqual(expected);
  });
});

describe('partitionMobileNavItems', () => {
  it('keeps five items in the bar', () => {
    expect(partitionMobileNavItems([1, 2, 3], ['a', 'b'])).toEqual({
      useMoreMenu: false,
      primarySections: [1, 2, 3],
      overflowSections: [],
      primaryExtensions: ['a', 'b'],
      overflowExtensions: [],
    });
  });

  it('keeps four sections and no extension once a sixth item comes', () => {
    expect(partitionMobileNavItems([1, 2, 3, 4, 5], ['a'])).toEqual({
      useMoreMenu: true,
      primarySections: [1, 2, 3, 4],
      overflowSections: [5],
      primaryExtensions: [],
      overflowExtensions: ['a'],
    });
  });
});
