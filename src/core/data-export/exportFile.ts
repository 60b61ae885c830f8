import { asRecord } from '@/core/values/narrow';
import { stringifyJson } from '@/core/values/stringifyJson';
import type { UserDataExportFile } from './runDataExport';

// Each message repeats all later ones, and indenting that makes 77 MB of one chat with 200 messages.
const MAX_LENGTH_TO_INDENT = 1_000_000;

export function buildExportFileName(now = new Date()): string {
  return `brimora-export-${now.toISOString().slice(0, 10)}.json`;
}

/** The settings may hold tokens, which must not reach the share sheet. */
function withoutAuthTokens(file: UserDataExportFile): UserDataExportFile {
  const stored = asRecord(file.settings);
  if (!stored) return file;
  const { authTokens: _secret, ...settings } = stored;
  return { ...file, settings };
}

export function buildExportFileText(file: UserDataExportFile): string {
  const content = withoutAuthTokens(file);
  const compact = stringifyJson(content);
  if (compact.length > MAX_LENGTH_TO_INDENT) return compact;
  try {
    return JSON.stringify(content, null, 2);
  } catch {
    // A short file can still be too deep for the built-in writer.
    return compact;
  }
}
