import { asList, asRecord, asText } from '@/core/values/narrow';
import type { WarningLog } from './types';

/** True when the message and all below it have a role and a text. The first one that hasn't is reported. */
export function validateMessageStructure(message: unknown, path: string, warn?: WarningLog): boolean {
  const waiting = [{ message, path }];
  for (let entry = waiting.pop(); entry; entry = waiting.pop()) {
    const { role, content, responses } = asRecord(entry.message) ?? {};
    const ownPath = entry.path;
    if (!role || !content) {
      warn?.(`[validateMessageStructure] Missing required fields at ${ownPath}:`, {
        hasRole: !!role,
        hasContent: !!content,
        role,
        contentLength: asText(content)?.length ?? 0,
      });
      return false;
    }
    const below = asList(responses).map((response, index) => ({
      message: response,
      path: `${ownPath}.responses[${index}]`,
    }));
    waiting.push(...below.reverse());
  }
  return true;
}
