import { describe, expect, test, vi } from 'vitest';
import { mentionStateFromDraft } from '@/core/mentions/composerMentions';
import type { MentionItem } from '@/core/mentions/types';
import { deriveDraftTitle } from './deriveDraftTitle';
import { buildComposerDraftSnapshot, composerHasDraftContent } from './draftContent';
import { applyDraftLauncherToConversation, normalizeDraftLauncher } from './draftLauncher';
import { buildDraftPayload } from './draftPayload';
import { MAX_DRAFT_PAYLOAD_BYTES, trimDraftPayloadToLimit } from './trimDraftPayloadToLimit';
import type { DraftPayload } from './types';

const mention = { id: 'm', namespace: 'chats', title: 'Trip', icon: '', data: {}, addedAt: '' } as MentionItem;
const empty = { text: '', mentions: [], fileContents: [] };

test.each([
  [' \n\r\n', 'Draft'],
  ['\n  First \r\nSecond', 'First'],
  ['x'.repeat(60), 'x'.repeat(60)],
  ['x'.repeat(61), `${'x'.repeat(59)}…`],
  [`${'x'.repeat(57)}  yyy`, `${'x'.repeat(57)}…`],
  [`${'x'.repeat(58)}🙂yy`, `${'x'.repeat(58)}…`],
  [`${'x'.repeat(57)}🙂yy`, `${'x'.repeat(57)}🙂…`],
])('the title of %j', (text, title) => {
  expect(deriveDraftTitle(text)).toBe(title);
});

test.each([
  [{ text: ' \n' }, false],
  [{ mentions: [mention] }, true],
  [{ fileContents: [{ metadata: {} }] }, true],
  [{ pendingUploadFileNames: ['a.pdf'] }, true],
])('%j is content: %s', (content, expected) => {
  expect(composerHasDraftContent({ ...empty, ...content })).toBe(expected);
});

describe('a payload', () => {
  test('leaves out what is empty, and what the server can find again', () => {
    expect(Object.keys(buildDraftPayload({ promptText: 'Hi', pendingUploadFileNames: [''] }))).toEqual([
      'prompt_text',
      'updated_at',
      'version',
    ]);
    const stored = { file_id: 'f', text: 'long', image_content: 'AAAA', metadata: { source: 'a', preview: 'p' } };
    const unstored = { text: 'only copy', metadata: {} };
    expect(buildDraftPayload({ fileContents: [stored, unstored] }).file_contents).toEqual([
      { file_id: 'f', text: '', metadata: { source: 'a' } },
      unstored,
    ]);
  });

  test('gives back the text and the mentions that it was built from', () => {
    const payload = buildDraftPayload(
      buildComposerDraftSnapshot({ ...empty, text: 'Is @Trip done?', mentions: [mention] }),
    );
    expect(payload.prompt_text).toBe('@Trip Is @Trip done?');
    expect(mentionStateFromDraft({ promptText: payload.prompt_text, mentions: payload.mentions })).toEqual({
      text: 'Is @Trip done?',
      mentions: [mention],
    });
    expect(mentionStateFromDraft({ promptText: 'See @Trip now', mentions: [null, mention] }).text).toBe('See now');
  });
});

describe('trimming', () => {
  // Over the limit in bytes, under it in characters.
  const bulk = 'ä'.repeat(MAX_DRAFT_PAYLOAD_BYTES / 2);
  const small: DraftPayload = {
    prompt_text: '',
    updated_at: '',
    version: 1,
    segments: [],
    pasted_content_chips: [],
    file_contents: [{ metadata: {} }],
  };

  test('leaves a payload of exactly the limit alone', () => {
    const exact = { ...small, prompt_text: 'x'.repeat(MAX_DRAFT_PAYLOAD_BYTES - JSON.stringify(small).length) };
    expect(trimDraftPayloadToLimit(exact)).toBe(exact);
  });

  test.each<[string, Partial<DraftPayload>, string[]]>([
    ["a file's text", { file_contents: [{ text: bulk, metadata: {} }] }, ['pasted_content_chips', 'file_contents']],
    ['a chip', { pasted_content_chips: [{ bulk }] }, ['file_contents']],
    ["a file's metadata", { file_contents: [{ metadata: { bulk } }] }, ['file_contents']],
    ['the prompt', { prompt_text: bulk }, []],
  ])('of bulk in %s', (_where, large, kept) => {
    const warn = vi.fn();
    const payload = { ...small, ...large };
    const trimmed = trimDraftPayloadToLimit(payload, warn);
    expect(Object.keys(trimmed).slice(3)).toEqual(kept);
    expect(trimmed.prompt_text).toBe(payload.prompt_text);
    expect(warn).toHaveBeenCalledTimes(kept.length === 0 ? 1 : 0);
  });
});

describe('a launcher', () => {
  const model = { id: 'a', name: 'A' };
  const multi = { chatMode: 'multi', activeModels: [{ ...model, prompt: 'p' }, { id: 'b' }], composerModelId: ' ' };
  const heavy = { chatMode: 'heavy', heavyConfig: { agents: 4 }, activeModels: [model] };

  test('keeps only the fields of its mode', () => {
    expect([multi, heavy, { chatMode: 'single' }, 'multi'].map(normalizeDraftLauncher)).toEqual([
      { chatMode: 'multi', activeModels: [model] },
      { chatMode: 'heavy', heavyConfig: { agents: 4 } },
      undefined,
      undefined,
    ]);
  });

  test('takes the other mode off its conversation', () => {
    const asHeavy = applyDraftLauncherToConversation(applyDraftLauncherToConversation({ id: 'c' }, multi), heavy);
    expect(asHeavy).toStrictEqual({
      id: 'c',
      multiModelEnabled: false,
      metadata: { source: 'user', heavyConfig: { agents: 4 } },
    });
    expect(applyDraftLauncherToConversation(asHeavy, multi)).toStrictEqual({
      id: 'c',
      multiModelEnabled: true,
      activeModels: [model],
      metadata: { source: 'user' },
    });
  });
});
