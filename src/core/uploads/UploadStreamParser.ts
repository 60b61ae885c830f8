import { createSSEParser } from '@/core/streaming/sse/createSSEParser';
import type { StreamEvent } from '@/core/streaming/types';
import { asRecord, asText, isRecord } from '@/core/values/narrow';
import { parseJson } from '@/core/values/parseJson';
import type { UploadEvent, UploadPhase } from './types';

const PHASES: UploadPhase[] = ['uploading', 'processing', 'complete', 'error'];

function toUploadEvent(value: unknown, eventName: string | undefined): UploadEvent | undefined {
  if (value === undefined || value === null) return undefined;
  const fields = asRecord(value);
  const named = asText(fields?.phase) ?? eventName;
  const phase = PHASES.find((known) => known === named);
  return phase && { ...fields, phase };
}

/** The phase in the data wins over the event's name. Returns undefined without a known phase, as for broken JSON. */
export function parseUploadEvent({ event, data }: { event?: string; data: string }): UploadEvent | undefined {
  return toUploadEvent(parseJson(data), event);
}

/** Reads the answer to one upload. Each event is returned once, by the call that completes it. */
export class UploadStreamParser {
  private pending: UploadEvent[] = [];
  private readonly parser = createSSEParser({ onEvent: (event) => this.collect(event) });

  push(text: string): UploadEvent[] {
    this.parser.feed(text);
    return this.pending.splice(0);
  }

  /** The stream has ended; its last event may still wait for an empty line. */
  flush(): UploadEvent[] {
    this.parser.flush();
    return this.pending.splice(0);
  }

  private collect({ type, data, rawData }: StreamEvent): void {
    const event = isRecord(data) ? toUploadEvent(data, type) : parseUploadEvent({ event: type, data: rawData });
    if (event) this.pending.push(event);
  }
}
