const DEFAULT_CAP_CHARS = 32_000;
const HEAD_SHARE = 0.6;

const CAP_CHARS_BY_TASK = new Map([
  ['tool-orchestration', 48_000],
  ['web-research', 64_000],
  ['expert-consult', 64_000],
  ['attachment-index', 96_000],
  ['chat-index', 96_000],
  ['kb-index', 96_000],
  ['context-compression', 96_000],
]);

/** Cuts the middle out of a background task's input that is over the task's cap, and says so in its place. */
export function clampWorkerTaskInputText(text: string, taskKind?: string | null): string {
  const cap = CAP_CHARS_BY_TASK.get(taskKind ?? '') ?? DEFAULT_CAP_CHARS;
  if (text.length <= cap) return text;

  const headLength = Math.floor(cap * HEAD_SHARE);
  const marker = `[... worker input truncated at ${cap.toLocaleString()} chars (${taskKind || 'worker'}) ...]`;
  return `${text.slice(0, headLength)}\n${marker}\n${text.slice(headLength - cap)}`;
}
