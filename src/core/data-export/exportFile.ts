import { asRecord } from '@/core/values/narrow';
import { stringifyJson } from '@/core/values/stringifyJson';
import type { UserDataExportFile } from './runDataExport';

// Each message of a branch is nested deeper than the one before, so indentation grows with the square of its length.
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
