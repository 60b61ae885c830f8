export type SseTextEvent = { event?: string; data: string; id?: string; retry?: number };

function readBlock(block: string): SseTextEvent[] {
  const fields: Omit<SseTextEvent, 'data'> = {};
  const data: string[] = [];

  for (const line of block.trimEnd().split(/\r?\n/)) {
    const [name, ...rest] = line.split(':');
    const value = rest.join(':').replace(/^ /, '');
    if (name === 'data') data.push(value);
    else if (name === 'event' || name === 'id') fields[name] = value;
    else if (name === 'retry' && Number.isFinite(Number(value))) fields.retry = Number(value);
  }

  const saysSomething = data.length > 0 || fields.event || fields.id || fields.retry !== undefined;
  return saysSomething ? [{ ...fields, data: data.join('\n') }] : [];
}

/** Reads a whole stream at once, with its ids and retry values, and without a default type. */
export function parseSseText(text: string): SseTextEvent[] {
  return text.split(/\r?\n\r?\n/).flatMap(readBlock);
}
