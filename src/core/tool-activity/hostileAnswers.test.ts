import { expect, it } from 'vitest';
import { HOSTILE_LIMIT_MS, HOSTILE_UNITS, processorMsForHostile } from '@/core/assistant-text/hostileAnswers.fixtures';
import { readPieces } from '@/core/assistant-text/pieces';
import { fenced, showPieces } from '@/core/assistant-text/showPieces';
import { stripMarkdownForPlainCopy } from '@/core/assistant-text/stripMarkdownForPlainCopy';
import { buildAssistantActivityModel } from './buildAssistantActivityModel';

it.each(HOSTILE_UNITS)('is not frozen by thousands of %j', { timeout: 30_000 }, (unit) => {
  const spentMs = processorMsForHostile(unit, (content) => {
    for (const isStreaming of [true, false]) {
      const pieces = readPieces(content, isStreaming);
      showPieces(pieces, isStreaming);
      pieces.forEach(fenced);
      buildAssistantActivityModel({ pieces, isStreaming });
    }
    stripMarkdownForPlainCopy(content);
  });
  expect(spentMs).toBeLessThan(HOSTILE_LIMIT_MS);
});
