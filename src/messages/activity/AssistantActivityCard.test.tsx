import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { buildMessageRows } from '@/core/message-list/buildMessageRows';
import type { ChatMessage } from '@/core/messages/types';
import * as details from '@/core/tool-activity/toolDetailSummary';
import { AssistantRow } from '@/messages/rows/AssistantRow';
import { renderWithProviders } from '@/testing/renderWithProviders';

const THOUGHT = '<think>Add them up</think>';
const CALL = '\n```tool\ntool_name: calculator\ncode: 1 + 1\n';
const DONE = `${THOUGHT}${CALL}output: two\n\`\`\`\n\n`;

function answer(content: string, stored?: Partial<ChatMessage>) {
  const [row] = buildMessageRows({ messages: [{ role: 'assistant', content, ...stored }], isStreaming: !stored });
  return <>{row && <AssistantRow row={row} />}</>;
}

const text = () => screen.getByRole('article').textContent;
const press = (name: RegExp) => fireEvent.click(screen.getAllByRole('button', { name })[0]!);

test('the card follows an answer through its reasoning, a running tool and its end', () => {
  const { rerender } = renderWithProviders(answer('<think>Add them'));
  expect(text()).toBe('Thinking…Thinking…Add them');

  rerender(answer(THOUGHT + CALL));
  expect(text()).toBe('Working on your request… · otherReasoningUsed Calculator');
  press(/^Working/);
  press(/^Working/);

  rerender(answer(DONE));
  expect(text()).toBe('Used 1 tool · otherThinking…');
});

test('an open detail is parsed once, and stays open when the stored answer comes', () => {
  const summarize = vi.spyOn(details, 'summarizeToolOutputYaml');
  const { rerender } = renderWithProviders(answer(`${DONE}It`));
  press(/^Used 1 tool/);
  press(/^Used Calculator/);
  rerender(answer(`${DONE}It is`));
  expect(summarize).toHaveBeenCalledTimes(1);

  const metadata = { toolActivity: [{ id: 'stored', toolName: 'calculator', durationMs: 850 }] };
  rerender(answer(`${DONE}It is 2`, { nodeId: 'first', metadata }));
  expect(text()).toContain('850msRequestcode1 + 1Resulttwo');
});
