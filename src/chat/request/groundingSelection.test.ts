import { expect, it } from 'vitest';
import { DEFAULT_GROUNDING_SOURCE_IDS } from '@/core/settings/groundingSources';
import { fakeKeyValueStore } from '@/platform/keyValueStore/keyValueStore.fake';
import {
  getExpandedSelectedGroundingSources,
  getSelectedGroundingSourceIds,
  saveSelectedGroundingSourceIds,
} from './groundingSelection';

it.each([
  [['perplexity_sonar'], ['perplexity_sonar', 'perplexity_sonar_pro']],
  [['perplexity_sonar_pro'], []],
])('expands the selection %j to %j', async (selection, expanded) => {
  await saveSelectedGroundingSourceIds(selection);
  expect(await getExpandedSelectedGroundingSources()).toEqual(expanded);
});

it.each(['[]', '{}', '[broken'])('reads %s as the default selection', async (stored) => {
  fakeKeyValueStore.entries.set('grounding_selected_sources', stored);
  expect(await getSelectedGroundingSourceIds()).toEqual(DEFAULT_GROUNDING_SOURCE_IDS);
});
