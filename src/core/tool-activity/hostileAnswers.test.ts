import { expect, it } from 'vitest';

import { toolBlock } from '@/core/assistant-text/answers.fixtures';
import { createDisplayReader } from '@/core/assistant-text/createDisplayReader';
import { HOSTILE_UNITS, repeatToLength } from '@/core/assistant-text/hostileAnswers.fixtures';
import { stripOrphanFenceSwallowingProse } from '@/library/assistant-text/orphanFences';
import { prepareAssistantMessageForDisplay } from '@/core/assistant-text/prepareAssistantMessageForDisplay';
import { stripMarkdownForPlainCopy } from '@/core/assistant-text/stripMarkdownForPlainCopy';

import { buildAssistantActivityModel } from './buildAssistantActivityModel';

// At this length one pass takes milliseconds and a pass for each unit takes far longer than the limit.
const LENGTH = 400_000;
const LIMIT_MS = 4000;

function processorMs(): number {
  const { user, system } = process.cpuUsage();
  return (user + system) / 1000;
}

it.each(HOSTILE_UNITS)('is not frozen by thousands of %j', { timeout: 30_000 }, (unit) => {
  const hostile = repeatToLength(unit, LENGTH);
  const started = processorMs();
  for (const content of [`A\n${hostile}z`, toolBlock(`tool_name: webget\nurl: u\noutput: a: b\n${hostile}z`)]) {
    prepareAssistantMessageForDisplay(content);
    createDisplayReader()(content, { isStreaming: true });
    buildAssistantActivityModel({ content, isStreaming: true });
    stripOrphanFenceSwallowingProse(content);
    stripMarkdownForPlainCopy(content);
  }
  expect(processorMs() - started).toBeLessThan(LIMIT_MS);
});
