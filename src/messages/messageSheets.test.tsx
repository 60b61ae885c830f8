import { fireEvent, screen, waitFor } from '@testing-library/react';
import { describe, expect, test, vi } from 'vitest';
import { normalizeConversationFromIndex } from '@/core/conversations/normalizeConversationFromIndex';
import type { ChatMessage } from '@/core/messages/types';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { stubEndpoints } from '@/testing/stubEndpoints';
import { FlagMessageSheet } from './FlagMessageSheet';
import { MessageInfoSheet } from './MessageInfoSheet';
import { WebgetToolSheets } from './WebgetToolSheets';
import { WebsearchToolSheets } from './WebsearchToolSheets';

const ODD = { odd: true };
const chat = normalizeConversationFromIndex({ id: 'chat-1', title: 'Eggs' })!;
const sheet = { visible: true, messageIndex: 3, conversation: chat, onClose: () => {} };

const message = (fields: object) => ({ role: 'assistant', content: 'Six minutes', ...fields }) as ChatMessage;
const press = async (name: string | RegExp) => fireEvent.click(await screen.findByRole('button', { name }));
const sheetText = async () => (await screen.findByRole('dialog')).textContent;

describe('the information sheet', () => {
  test.each([
    [{ streamingDuration: 10_000, completion_tokens: 500 }, {}, 'Completion Tokens500Response Time10s(50 tok/s)'],
    [{ streamingDuration: 12_345 }, { temperatureIsDefault: false }, 'Temperature1Response Time12.345s'],
  ])('shows the answer %j', async (fields, conversation, rows) => {
    const stored = { ...chat, temperature: 1, temperatureIsDefault: true, ...conversation };
    renderWithProviders(<MessageInfoSheet {...sheet} conversation={stored} message={message(fields)} />);
    expect(await sheetText()).toBe(`Message MetadataModelNot recorded${rows}Content Length11 chars`);
  });

  const entry = new Proxy({}, { get: (_, name) => (typeof name === 'string' && name !== 'toJSON' ? ODD : undefined) });
  const list = [null, 7, entry];
  const fields = {
    content: ODD,
    partialText: ODD,
    model: entry,
    completion_tokens: ODD,
    streamingDuration: ODD,
    processing_metrics: list,
    files: list,
    file: entry,
    fileContents: [...list, { metadata: entry }],
    plugins: list,
    attachedEmailIds: list,
    agentExecution: { agentName: ODD, executionSource: ODD, executedAt: 'soon', inputVariables: list, files: list },
    privacyData: { orvaneActive: true, encryptionLevel: ODD, externalServicesUsed: list, pluginsUsed: list },
    orvaneMetadata: entry,
    userBranchMetadata: entry,
  };

  test.each(['user', 'assistant'])('survives a message of the %s with fields of the wrong kind', async (role) => {
    renderWithProviders(<MessageInfoSheet {...sheet} message={message({ ...fields, role })} />);
    expect(await sheetText()).toContain('"odd": true');
    expect(await sheetText()).not.toMatch(/\[object|NaN|undefined|Invalid|Executed At/);
  });
});

test('fields that stand for gigabytes or hold themselves stay small in the technical section', async () => {
  const levels = Array.from({ length: 30 }, (_, n) => `  l${n + 1}: &l${n + 1} [*l${n}, *l${n}]`);
  const yaml = ['url: https://a.example', 'output:', '  text: Hi', '  l0: &l0 [x]', ...levels, '  me: &me [*me]'];
  renderWithProviders(<WebgetToolSheets {...sheet} yamlContent={yaml.join('\n')} />);
  await press(/a\.example/);
  await press('Show technical information');
  expect(await sheetText()).toContain('l0: [\n  "x"\n]');
  expect((await sheetText()).length).toBeLessThan(400_000);
});

test('a search whose output is unreadable shows it raw', async () => {
  renderWithProviders(<WebsearchToolSheets {...sheet} yamlContents={['output: {results: [{title: [1]}']} />);
  await press(/^Web search results \(raw\)/);
  expect(await sheetText()).toContain('{title: [1]}');
});

describe('the complaint sheet', () => {
  async function report(description: string) {
    fireEvent.change(await screen.findByRole('textbox'), { target: { value: description } });
    await press('Submit report');
  }

  test('files a ticket that names the answer', async () => {
    const requests = stubEndpoints({ 'POST /api/support/tickets': () => ({}) });
    const onClose = vi.fn<() => void>();
    const answer = message({ nodeId: 'node-4', metadata: { modelName: ODD } });
    renderWithProviders(<FlagMessageSheet {...sheet} message={answer} onClose={onClose} />);
    fireEvent.click(await screen.findByRole('radio', { name: /^Copyright/ }));
    await report(' Copied from my book ');
    await waitFor(() => expect(onClose).toHaveBeenCalled());
    expect(requests[0]?.body).toEqual({
      type: 'complaint',
      category: 'ai_content',
      product_id: 'prod_quorvel',
      title: 'AI Content Complaint: Copyright infringement',
      description: 'Copied from my book',
      metadata: {
        source: 'mobile-app',
        complaint_reason: 'copyright',
        conversation_id: 'chat-1',
        conversation_title: 'Eggs',
        reported_message_index: 3,
        reported_message_node_id: 'node-4',
        reported_message_role: 'assistant',
        ai_model: 'unknown',
        conversation_consent: true,
      },
    });
  });
});
