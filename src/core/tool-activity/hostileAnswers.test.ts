import { expect, it } from 'vitest';

import { createDisplayReader } from '@/core/assistant-text/createDisplayReader';
import { HOSTILE_LIMIT_MS, HOSTILE_UNITS, processorMsForHostile } from '@/core/assistant-text/hostileAnswers.fixtures';
import { prepareAssistantMessageForDisplay } from '@/core/assistant-text/prepareAssistantMessageForDisplay';
import { stripMarkdownForPlainCopy } from '@/core/assistant-text/stripMarkdownForPlainCopy';

import { buildAssistantActivityModel } from './buildAssistantActivityModel';

it.each(HOSTILE_UNITS)('is not frozen by thousands of %j', { timeout: 30_000 }, (unit) => {
  const spentMs = processorMsForHostile(unit, (content) => {
    prepareAssistantMessageForDisplay(content);
    createDisplayReader()(content, { isStreaming: true });
    buildAssistantActivityModel({ content, isStreaming: true });
    stripMarkdownForPlainCopy(content);
  });
  expect(spentMs).toBeLessThan(HOSTILE_LIMIT_MS);
});
