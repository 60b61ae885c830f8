import { stripLeadingBracketArtifactsOutsideFences } from './codeFences';

// A marker that never closes matches to the end of the text and what follows it is optional: the patterns
// can't fail after a long read, so thousands of broken markers cost one pass.
const MARKER_THEN_FENCE = /(\[TOOL_EXECUTED:[^\]]+(?:\]|$))(?:```)?/gi;
const MARKER_THEN_FENCE_LINE = /(\[TOOL_EXECUTED:[^\]]+(?:\]|$))(\r?\n[ \t]*```[ \t]*(?:\r?\n|$))?/gi;
const MARKER_THEN_BLANK_LINES = /(\[TOOL_EXECUTED:[^\]]+(?:\]|$))(\n{2,})?/g;

const MARKER_LINE = /^\[TOOL_EXECUTED:[^\]]+\]$/i;
const ANSWER_OPENING =
  /^(?:Let me|Here'?s|Here is|Based on|According to|There appear|Overall,|The weather|I will assume|Recent|\d+\.)/i;
const MAX_ECHO_WORDS = 4;

function keepOneLineFeed(_match: string, marker: string, glue: string | undefined): string {
  return glue ? `${marker}\n` : marker;
}

/** Removes the fences and brackets that a model leaves around tool-executed markers, and its echo line. */
export function stripToolMarkerFenceGlue(text: string): string {
  const withoutFences = text.replace(MARKER_THEN_FENCE, '$1').replace(MARKER_THEN_FENCE_LINE, keepOneLineFeed);
  const withoutBrackets = stripLeadingBracketArtifactsOutsideFences(withoutFences);
  return stripLeadingSynthesisEchoLine(withoutBrackets.replace(MARKER_THEN_BLANK_LINES, keepOneLineFeed));
}

function isMarkerLine(line: string): boolean {
  return MARKER_LINE.test(line.trim());
}

function isContentLine(line: string): boolean {
  return line.trim() !== '' && !isMarkerLine(line);
}

function isEcho(line: string): boolean {
  const wordCount = line.split(/\s+/).length;
  if (wordCount === 1) return /^[a-z][a-z0-9'-]*$/.test(line);
  return wordCount <= MAX_ECHO_WORDS && line === line.toLowerCase() && !/:|\*\*|^(?:#{1,6}\s|\||```)/.test(line);
}

/** Drops a few lower-case words, such as the search term, that a model repeats before it begins its answer. */
export function stripLeadingSynthesisEchoLine(text: string): string {
  const lines = text.split(/\r?\n/);
  const [candidate, follower] = lines.filter(isContentLine);
  if (!candidate || !follower || !isEcho(candidate.trim()) || !ANSWER_OPENING.test(follower.trim())) return text;

  lines.splice(lines.indexOf(candidate), 1);
  const [first = '', ...rest] = lines.slice(lines.findIndex((line) => line !== ''));
  const resumeAt = isMarkerLine(first) ? rest.findIndex((line) => line.trim() !== '') : 0;
  return [first, ...rest.slice(resumeAt)].join('\n');
}
