import { asRecord, type UnknownRecord } from '@/core/values/narrow';

/** Returns the answer's fields, or none when it is not a JSON object, so that the caller can still check the status. */
export async function readJsonRecord(response: Response): Promise<UnknownRecord> {
  return asRecord(await response.json().catch(() => undefined)) ?? {};
}
