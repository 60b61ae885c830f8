import { getPendingMediaToolName } from '@/core/assistant-text/mediaRequests';
import { readPieces } from '@/core/assistant-text/pieces';
import { showPieces } from '@/core/assistant-text/showPieces';
import { getWebgetPageCount, parseWebgetPagesFromYaml } from '@/core/web-tools/webgetPages';
import { getWebsearchResultCount } from '@/core/web-tools/websearchResults';
import { isToolBlockComplete } from './toolBlocks';
import { extractRenderableToolOutputs, type ToolOutput } from './toolOutputs';
import {
  buildWebgetSummaryLabel,
  buildWebsearchSummaryLabel,
  joinWebgetYamlDocuments,
  normalizeSummaryToolName,
  webgetChipShowsErrorDot,
  type WebgetSummaryLabel,
  type WebsearchSummaryLabel,
} from './toolSummaries';

export type SummarySegment =
  | (WebsearchSummaryLabel & { kind: 'websearch'; websearchYamls: string[] })
  | (WebgetSummaryLabel & { kind: 'webget'; showErrorDot: boolean; webgetYaml: string });

export type AssistantDisplay = {
  displayMarkdown: string;
  summarySegments: SummarySegment[];
  pendingMediaToolName?: string;
};

function buildSummarySegments(outputs: ToolOutput[]): SummarySegment[] {
  const bodiesOf = (summaryName: string) =>
    outputs.filter((output) => normalizeSummaryToolName(output.toolName) === summaryName).map((o) => o.yamlContent);
  const segments: SummarySegment[] = [];

  const websearchYamls = bodiesOf('websearch');
  if (websearchYamls.length > 0) {
    const count = websearchYamls.reduce((sum, yaml) => sum + getWebsearchResultCount(yaml), 0);
    segments.push({ kind: 'websearch', ...buildWebsearchSummaryLabel(count), websearchYamls });
  }

  const webgetYamls = bodiesOf('webget');
  if (webgetYamls.length > 0) {
    const count = webgetYamls.reduce((sum, yaml) => sum + getWebgetPageCount(yaml), 0);
    const webgetYaml = joinWebgetYamlDocuments(webgetYamls);
    const showErrorDot = webgetChipShowsErrorDot(parseWebgetPagesFromYaml(webgetYaml));
    segments.push({ kind: 'webget', ...buildWebgetSummaryLabel(count), showErrorDot, webgetYaml });
  }
  return segments;
}

/** Turns raw assistant text into what the user reads. A row of a chat uses `createAnswerReader`. */
export function prepareAssistantMessageForDisplay(
  text?: string | null,
  { isStreaming = false }: { isStreaming?: boolean } = {},
): AssistantDisplay {
  const pieces = readPieces(text ?? '', isStreaming);
  const pendingMediaToolName = getPendingMediaToolName(pieces);
  const outputs = extractRenderableToolOutputs(text ?? '').filter(
    ({ fullMatch }) => !isStreaming || isToolBlockComplete(fullMatch),
  );
  return {
    displayMarkdown: showPieces(pieces, isStreaming).text,
    summarySegments: buildSummarySegments(outputs),
    ...(pendingMediaToolName && { pendingMediaToolName }),
  };
}
