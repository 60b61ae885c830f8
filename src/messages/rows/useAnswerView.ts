import { useMemo, useState, useSyncExternalStore } from 'react';
import type { TextDirection } from '@/core/markdown/textDirection';
import type { MessageRow } from '@/core/message-list/buildMessageRows';
import { createAnswerReader, type AnswerView } from '@/core/message-list/createAnswerReader';
import { rawMessageText } from '@/core/message-list/messageFields';
import type { LiveText } from '@/messages/types';

const SILENT: LiveText = { subscribe: () => () => {}, get: () => '' };

/** Keeps the last live text, which is cleared one render before the row gets its finished message. */
function keepingLastText({ subscribe, get }: LiveText): LiveText {
  let last = '';
  return { subscribe, get: () => (last = get() || last) };
}

/** What an answer shows. The streaming row, and no other, follows the live text. */
export function useAnswerView(
  { message, isStreaming }: MessageRow,
  liveText: LiveText = SILENT,
  direction?: TextDirection,
): AnswerView {
  const { subscribe, get } = useMemo(() => (isStreaming ? keepingLastText(liveText) : SILENT), [isStreaming, liveText]);
  const rawText = useSyncExternalStore(subscribe, get) || rawMessageText(message);
  const { role } = message;
  const [read] = useState(createAnswerReader);
  return useMemo(() => read(rawText, { role, isStreaming, direction }), [read, rawText, role, isStreaming, direction]);
}
