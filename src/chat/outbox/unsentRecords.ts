/*
 * The device's copy of each message between the composer and the server, one record per node id.
 *
 * A record is written when its message leaves the composer, and again when its state changes. It is removed once the
 * server has the message, or once the message is back in a composer whose text is saved. A failed write only logs:
 * the send goes on. The records outlast a sign-out, and go when another account signs in.
 *
 * A browser's tabs share the store, but each message belongs to one of them, so that no two send it again or bring it
 * back. When a tab is closed, the next one that starts takes its messages up.
 */
import { createSerialQueue } from '@/api/serialQueue';
import type { OutboxMessage } from '@/core/chat-turn/outboxMessage';
import type { SendArgs } from '@/core/chat-turn/requestTypes';
import { buildDraftPayload } from '@/core/drafts/draftPayload';
import { asRecord, isRecord } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import { browserTabs } from '@/platform/browserTabs/browserTabs';
import { deviceKeyPrefixes } from '@/platform/keyValueStore/deviceKeys';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
import { logWarning } from '@/platform/log';

export type UnsentRecord = OutboxMessage & {
  isUnlisted?: boolean;
  /** The browser tab that the message belongs to. */
  tab?: string;
};

const PREFIX = deviceKeyPrefixes.unsentMessage;
const queue = createSerialQueue();

const keyOf = ({ userMessage }: SendArgs) => `${PREFIX}${userMessage.nodeId}` as const;
const warn = (error: unknown) => logWarning('unsentRecords', 'failed to access an unsent message', error);

/** Files are trimmed as a parked draft's are. The list is left out, since the next read brings it. */
function trimmed({ userMessage, ...args }: SendArgs): SendArgs {
  const { file_contents: fileContents } = buildDraftPayload({ fileContents: userMessage.fileContents });
  return { ...args, userMessage: { ...userMessage, fileContents }, nextMessages: [] };
}

const write = (record: UnsentRecord) =>
  keyValueStore.set(
    keyOf(record.args),
    JSON.stringify({ ...record, args: trimmed(record.args), tab: browserTabs.ownName() } satisfies UnsentRecord),
  );

/** A message that was sent before the user cleared the browser's data gets no new record. */
let clearedAtMs = 0;
keyValueStore.onCleared(() => (clearedAtMs = Date.now()));

export function saveUnsentRecord(record: UnsentRecord): void {
  if (record.sinceMs < clearedAtMs) return;
  queue.run(PREFIX, () => write(record)).catch(warn);
}

export function removeUnsentRecord(args: SendArgs): void {
  queue.run(PREFIX, () => keyValueStore.remove(keyOf(args))).catch(warn);
}

function isUnsentRecord(value: unknown): value is UnsentRecord {
  const { conversationId, userMessage, model } = asRecord(asRecord(value)?.args) ?? {};
  return typeof conversationId === 'string' && typeof asRecord(userMessage)?.content === 'string' && isRecord(model);
}

/** Whether a stored message or edit belongs to another tab that is still open. */
export async function isOtherTabs({ tab }: { tab?: string }): Promise<boolean> {
  return tab !== undefined && tab !== browserTabs.ownName() && (await browserTabs.isOpen(tab));
}

async function takeUp(text: string): Promise<UnsentRecord[]> {
  const record = parseJson(text);
  if (!isUnsentRecord(record) || (await isOtherTabs(record))) return [];
  if (record.tab !== browserTabs.ownName()) await write(record).catch(warn);
  return [record];
}

/** Returns the records of this tab and of those that are closed, oldest first. Never fails. */
export async function loadUnsentRecords(): Promise<UnsentRecord[]> {
  async function takeUpAll(): Promise<UnsentRecord[]> {
    const texts = await keyValueStore.valuesStartingWith(PREFIX);
    return (await Promise.all(texts.map(takeUp))).flat();
  }
  const records = await queue.run(PREFIX, () => browserTabs.exclusively('unsentMessages', takeUpAll)).catch(warn);
  return (records ?? []).sort((one, other) => one.sinceMs - other.sinceMs);
}
