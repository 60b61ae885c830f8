/*
 * The device's copy of each message between the composer and the server, one record per node id.
 *
 * A record is written when its message leaves the composer, and again when its state changes. It is removed once the
 * server has the message, or once the message is back in a composer whose text is saved. A failed write only logs:
 * the send goes on. The records outlast a sign-out, and go when another account signs in.
 *
 * A browser's tabs share the records. So each can see that another one has settled a message, or has sent it again.
 */
import { createSerialQueue } from '@/api/serialQueue';
import type { OutboxMessage } from '@/core/chat-turn/outboxMessage';
import type { SendArgs } from '@/core/chat-turn/requestTypes';
import { buildDraftPayload } from '@/core/drafts/draftPayload';
import { asRecord, isRecord } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import { deviceKeyPrefixes } from '@/platform/keyValueStore/deviceKeys';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
import { logWarning } from '@/platform/log';

export type UnsentRecord = OutboxMessage & {
  isUnlisted?: boolean;
  /** The message waits for the composer of this chat; null is the new chat. */
  returnTo?: string | null;
};

const PREFIX = deviceKeyPrefixes.unsentMessage;
const queue = createSerialQueue();
/** The records as this tab has last written or read them. */
const known = new Map<string, string>();

const keyOf = ({ userMessage }: SendArgs) => `${PREFIX}${userMessage.nodeId}` as const;
const warn = (error: unknown) => logWarning('unsentRecords', 'failed to access an unsent message', error);

/** Files are trimmed as a parked draft's are. The list is left out, since the next read brings it. */
function trimmed({ userMessage, ...args }: SendArgs): SendArgs {
  const { file_contents: fileContents } = buildDraftPayload({ fileContents: userMessage.fileContents });
  return { ...args, userMessage: { ...userMessage, fileContents }, nextMessages: [] };
}

async function hasOtherTab(key: ReturnType<typeof keyOf>): Promise<boolean> {
  const text = await keyValueStore.get(key).catch(() => known.get(key));
  if (!known.has(key) || text === known.get(key)) return false;
  const record = parseJson(text ?? '');
  return !isUnsentRecord(record) || record.state === 'sending' || record.returnTo !== undefined;
}

export function saveUnsentRecord(record: UnsentRecord): void {
  const key = keyOf(record.args);
  async function write(): Promise<void> {
    if (record.state !== 'sending' && (await hasOtherTab(key))) return;
    const text = JSON.stringify({ ...record, args: trimmed(record.args) });
    await keyValueStore.set(key, text);
    known.set(key, text);
  }
  queue.run(PREFIX, write).catch(warn);
}

/** Another tab has seen the message taken, has sent it again, or has brought it back to a composer. */
export function isWithOtherTab(args: SendArgs): Promise<boolean> {
  return queue.run(PREFIX, () => hasOtherTab(keyOf(args)));
}

export function removeUnsentRecord(args: SendArgs): void {
  async function remove(): Promise<void> {
    known.delete(keyOf(args));
    await keyValueStore.remove(keyOf(args));
  }
  queue.run(PREFIX, remove).catch(warn);
}

function isUnsentRecord(value: unknown): value is UnsentRecord {
  const { conversationId, userMessage, model } = asRecord(asRecord(value)?.args) ?? {};
  return typeof conversationId === 'string' && typeof asRecord(userMessage)?.content === 'string' && isRecord(model);
}

/** Returns the records, oldest first. Never fails. */
export async function loadUnsentRecords(): Promise<UnsentRecord[]> {
  const texts = await queue.run(PREFIX, () => keyValueStore.valuesStartingWith(PREFIX)).catch(warn);
  const records = (texts ?? []).flatMap((text) => {
    const record = parseJson(text);
    if (!isUnsentRecord(record)) return [];
    known.set(keyOf(record.args), text);
    return record;
  });
  return records.sort((one, other) => one.sinceMs - other.sinceMs);
}
