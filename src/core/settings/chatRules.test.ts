import { expect, test } from 'vitest';
import { resolveEncryptionModeForHydrate } from './chatModes';
import { DEFAULT_GROUNDING_SOURCE_IDS, resolveSelectedGroundingSources } from './groundingSources';
import {
  buildKnowledgeContextFromMobileToggles,
  knowledgeContextToMobileToggles,
  resolveKnowledgeGroundingFlag,
} from './knowledgeContext';

const OFF = { webResearch: false, knowledgebase: false, files: false, images: false, memories: false };

test.each([
  [{}, {}, {}, false],
  [{ files: true }, {}, { files: true }, true],
  [{ files: true, images: true }, {}, { images: true }, true],
  [{ knowledgebase: true, memories: true }, {}, { knowledgebase: true, memories: true }, true],
  [{ memories: true }, { memoryState: 'disabled' }, {}, false],
  [{ webResearch: true }, { globalKnowledgeGrounding: true }, { webResearch: true }, true],
  [{ webResearch: true }, {}, {}, false],
  [{}, { pendingAttachmentCount: 1 }, {}, true],
  [{}, { pendingAttachmentCount: -3 }, {}, false],
])('the toggles %j with %j read back as %j; grounded: %s', (on, rest, readBack, isGrounded) => {
  const input = { toggles: { ...OFF, ...on }, ...rest };
  const knowledgeContext = buildKnowledgeContextFromMobileToggles(input);
  expect(knowledgeContextToMobileToggles(knowledgeContext)).toEqual({ ...OFF, ...readBack });
  expect(resolveKnowledgeGroundingFlag({ ...input, knowledgeContext })).toBe(isGrounded);
});

test('memories read as on in a context that does not name them, and as off without a context', () => {
  expect(knowledgeContextToMobileToggles({ version: 1, files: null })).toEqual({ ...OFF, memories: true });
  expect(knowledgeContextToMobileToggles(undefined)).toEqual(OFF);
});

test.each([
  [['perplexity_sonar_pro', 'google_news'], ['google_news']],
  [['perplexity_sonar'], ['perplexity_sonar', 'perplexity_sonar_pro']],
  [[], [...DEFAULT_GROUNDING_SOURCE_IDS, 'perplexity_sonar_pro']],
])('the stored sources %j', (storedSourceIds, sent) => {
  expect(resolveSelectedGroundingSources({ webResearchEnabled: true, storedSourceIds })).toEqual(sent);
  expect(resolveSelectedGroundingSources({ webResearchEnabled: false, storedSourceIds })).toBeUndefined();
});

test.each([
  [{ encryptionMode: 'off', orvaneMode: 'auto' }, 'preview', 'off'],
  [{ orvaneMode: 'preview' }, 'disabled', 'preview'],
  [{}, 'disabled', 'off'],
  [undefined, undefined, 'auto'],
])('metadata %j under the account mode %s is %s', (metadata, accountMode, mode) => {
  expect(resolveEncryptionModeForHydrate(metadata, accountMode)).toBe(mode);
});
