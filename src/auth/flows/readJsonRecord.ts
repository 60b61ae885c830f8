import { asRecord, type UnknownRecord } from '@/core/values/narrow';

/** The answer's fields; none when it is not a JSON object, so that its status still decides. */
export async function readJsonRecord(response: Response): Promise<UnknownRecord> {
  return asRecord(await response.json().catch(() => undefined)) ?? {};
}
