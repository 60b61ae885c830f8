/*
 * The device's copy of each message between the composer and the server, one record per node id.
 *
 * A record is written when its message leaves the composer, and again when its state changes. It is removed once the
 * server has the message, or once the message is back in a composer whose text is saved. A failed write only logs:
 * the send goes on. The records outlast a sign-out, and go when another account signs in.
 *
 * A browser's tabs share the records. Where one has gone that this tab knew, another tab has seen to its message.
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
/** The keys of the records that this tab has written or read. */
const known = new Set<string>();

const keyOf = ({ userMessage }: SendArgs) => `${PREFIX}${userMessage.nodeId}` as const;
const warn = (error: unknown) => logWarning('unsentRecords', 'failed to access an unsent message', error);

/** Files are trimmed as a parked draft's are. The list is left out, since the next read brings it. */
function trimmed({ userMessage, ...args }: SendArgs): SendArgs {
  const { file_contents: fileContents } = buildDraftPayload({ fileContents: userMessage.fileContents });
  return { ...args, userMessage: { ...userMessage, fileContents }, nextMessages: [] };
}

async function hasGone(key: ReturnType<typeof keyOf>): Promise<boolean> {
  return known.has(key) && (await keyValueStore.get(key).catch(warn)) === null;
}

export function saveUnsentRecord(record: UnsentRecord): void {
  const key = keyOf(record.args);
  async function write(): Promise<void> {
    if (record.state !== 'sending' && (await hasGone(key))) return;
    await keyValueStore.set(key, JSON.stringify({ ...record, args: trimmed(record.args) }));
    known.add(key);
  }
  queue.run(PREFIX, write).catch(warn);
}

export function wasSettledInOtherTab(args: SendArgs): Promise<boolean> {
  return queue.run(PREFIX, () => hasGone(keyOf(args)));
}

export function removeUnsentRecord(args: SendArgs): void {
  known.delete(keyOf(args));
  queue.run(PREFIX, () => keyValueStore.remove(keyOf(args))).catch(warn);
}

function isUnsentRecord(value: unknown): value is UnsentRecord {
  const { conversationId, userMessage, model } = asRecord(asRecord(value)?.args) ?? {};
  return typeof conversationId === 'string' && typeof asRecord(userMessage)?.content === 'string' && isRecord(model);
}

/** Returns the records, oldest first. Never fails. */
export async function loadUnsentRecords(): Promise<UnsentRecord[]> {
  const texts = await queue.run(PREFIX, () => keyValueStore.valuesStartingWith(PREFIX)).catch(warn);
  const records = (texts ?? []).map((text) => parseJson(text)).filter(isUnsentRecord);
  for (const { args } of records) known.add(keyOf(args));
  return records.sort((one, other) => one.sinceMs - other.sinceMs);
}
