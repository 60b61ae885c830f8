import type { PublicConfig } from '@/core/portal/publicConfig';
import { NAV_SECTIONS, type NavSection } from './navSections';

export interface NavFlagInput {
  /** Only the value true enables a flag. */
  flags: Record<string, unknown>;
  teamMembersEnabled?: boolean;
  solutionHubEnabled?: boolean;
  creatorStudioEnabled?: boolean;
}

export interface NavFilterOptions {
  platform: string;
}

function isFlagEnabled(flag: string, input: NavFlagInput): boolean {
  const flagged = input.flags[flag] === true;
  switch (flag) {
    case 'teamMembers':
      return flagged || input.teamMembersEnabled === true;
    case 'solutionHub':
      return flagged && input.solutionHubEnabled === true;
    case 'creatorStudio':
      return flagged && input.creatorStudioEnabled === true;
    default:
      return flagged;
  }
}

function isListedInApp(section: NavSection): boolean {
  return !section.webNavOnly && section.nativeNavVisible !== false && section.nativeRoute !== null;
}

export function filterNavSections(input: NavFlagInput, { platform }: NavFilterOptions): NavSection[] {
  return NAV_SECTIONS.filter(
    (section) =>
      (platform !== 'native' || isListedInApp(section)) && section.flags.every((flag) => isFlagEnabled(flag, input)),
  );
}

/** A feature flag, once present, wins over the older switch of the same feature. */
export function navFlagsFromConfig(config: PublicConfig | null | undefined): NavFlagInput {
  return {
    flags: {
      secureMediaStudio: config?.featureFlags?.secureMediaStudio ?? config?.imageStudio?.enabled,
      agentManagement: config?.featureFlags?.agentManagement,
      knowledgebase: config?.featureFlags?.knowledgebase ?? config?.knowledgebaseEnabled,
      teamMembers: config?.teamMembersEnabled,
      solutionHub: config?.solutionHub?.enabled,
    },
    teamMembersEnabled: config?.teamMembersEnabled,
    solutionHubEnabled: config?.solutionHub?.enabled,
  };
}
