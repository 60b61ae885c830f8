import { asRecord } from '@/core/values/narrow';

/**
 * The portal repeats all later messages of a chat under each message's `responses`, so a file that kept them would grow
 * with the square of the chat. This leaves out the branch that goes on as the next entry of `messages`, and no other.
 */
export function withoutRepeats(document: unknown): unknown {
  const chat = asRecord(document);
  if (!Array.isArray(chat?.messages)) return document;
  const messages = chat.messages.map((entry: unknown, position, all) => {
    const message = asRecord(entry);
    const nextId = asRecord(all[position + 1])?.nodeId;
    if (!nextId || !Array.isArray(message?.responses)) return entry;
    return { ...message, responses: message.responses.filter((branch) => asRecord(branch)?.nodeId !== nextId) };
  });
  return { ...chat, messages };
}
