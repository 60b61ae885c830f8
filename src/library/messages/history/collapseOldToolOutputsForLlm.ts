import type { ChatMessage } from '@/core/messages/types';
import { asText, isRecord } from '@/core/values/narrow';
import { extractToolBlocksRobust, isToolBlockComplete } from '@/library/assistant-text/toolBlocks';
import { readYamlDocuments } from './readYamlDocuments';
import { rewriteContents } from './rewriteContents';

export type ToolCollapseOptions = {
  /** How many of the latest answers keep their tool blocks. */
  keepLastAssistantTurns?: number;
  /** Tool or action names, in any letter case, whose blocks always stay. */
  toolPasslist?: readonly string[];
};

function countResults(output: unknown): number | undefined {
  if (typeof output !== 'object' || output === null) return undefined;
  return [...Object.values(output), output].find(Array.isArray)?.length;
}

function summarize(documents: readonly unknown[]): string {
  const records = documents.filter(isRecord);
  const firstText = (field: string) => records.map((record) => asText(record[field])).find(Boolean);
  const name = firstText('tool_name') ?? firstText('action') ?? 'tool';
  const count = records.map((record) => countResults(record.output)).find((found) => found !== undefined);
  const results = count === undefined ? '' : ` ${count} ${count === 1 ? 'result' : 'results'}`;
  return `[tool_executed: ${name}${results} — use a fresh tool call if current data is needed]`;
}

function isPasslisted(documents: readonly unknown[], passlist: ReadonlySet<string | undefined>): boolean {
  const [document] = documents;
  if (documents.length !== 1 || !isRecord(document)) return false;
  return [document.tool_name, document.action].some((name) => passlist.has(asText(name)?.toLowerCase()));
}

function collapseToolBlocks(text: string, passlist: ReadonlySet<string>): string {
  let collapsed = '';
  let copiedUpTo = 0;
  for (const block of extractToolBlocksRobust(text)) {
    if (!isToolBlockComplete(block.fullMatch)) continue;
    const documents = readYamlDocuments(block.yamlContent);
    if (isPasslisted(documents, passlist)) continue;
    collapsed += text.slice(copiedUpTo, block.start) + summarize(documents);
    copiedUpTo = block.end;
  }
  return collapsed + text.slice(copiedUpTo);
}

/** Shrinks the tool outputs of older answers to one line each: they cost tokens, and a model takes them as current. */
export function collapseOldToolOutputsForLlm(
  messages: ChatMessage[],
  { keepLastAssistantTurns = 1, toolPasslist = [] }: ToolCollapseOptions = {},
): ChatMessage[] {
  const passlist = new Set(toolPasslist.map((name) => name.toLowerCase()));
  const answerIndices = messages.flatMap((message, index) => (message.role === 'assistant' ? [index] : []));
  const oldAnswers = new Set(answerIndices.reverse().slice(Math.max(keepLastAssistantTurns, 0)));
  return rewriteContents(messages, ({ content }, index) =>
    oldAnswers.has(index) ? collapseToolBlocks(content, passlist) : content,
  );
}
