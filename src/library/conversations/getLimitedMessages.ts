/** A copy of the last `limit` messages. A limit of 0 or less means all of them. */
export function getLimitedMessages<Message>(messages: readonly Message[], limit: number): Message[] {
  return limit > 0 ? messages.slice(-limit) : [...messages];
}
