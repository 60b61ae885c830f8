import type { ToolActivityCountKey, ToolActivityKind, ToolActivityTitleKey, ToolDetailMode } from './types';

type KindTraits = {
  kind: ToolActivityKind;
  names?: string[];
  fragments?: string[];
  shortLabel?: string;
  countKey?: ToolActivityCountKey;
  detailMode?: ToolDetailMode;
};

/** A tool has the first kind that lists its name or a fragment of it. */
const KINDS: KindTraits[] = [
  {
    kind: 'web',
    names: ['websearch', 'web-search', 'simple-websearch'],
    shortLabel: 'search',
    countKey: 'results',
    detailMode: 'websearch',
  },
  { kind: 'webget', names: ['webget', 'web-get'], shortLabel: 'web', countKey: 'pages', detailMode: 'webget' },
  { kind: 'grounding', names: ['grounding', 'research-web'], shortLabel: 'research', countKey: 'sources' },
  { kind: 'knowledgebase', names: ['kb'], fragments: ['knowledgebase', 'knowledge-base'], countKey: 'sources' },
  { kind: 'memory', fragments: ['memory', 'memories'] },
  { kind: 'document', fragments: ['office', 'document'] },
  { kind: 'subagent', names: ['delegate-task', 'fan-out'], fragments: ['subagent'], shortLabel: 'sub-agent' },
  { kind: 'image', fragments: ['image'] },
  { kind: 'email', fragments: ['email'] },
  { kind: 'attachment', names: ['retrieve-file', 'search-file', 'search-pasted-content'], countKey: 'sources' },
];

const TOOL_LABELS = new Map([
  ['python-calculator', 'Calculator'],
  ['calculator', 'Calculator'],
  ['wikipedia', 'Wikipedia'],
  ['sql', 'SQL'],
  ['durererad', 'Durererad'],
  ['generate-music', 'Music'],
  ['generate-video', 'Video'],
  ['generate-3d', '3D model'],
  ['ask-user', 'Clarifying questions'],
]);

function traitsOf(kind: string | undefined): KindTraits | undefined {
  return KINDS.find((traits) => traits.kind === kind);
}

export function normalizeToolActivityName(toolName?: string | null): string {
  return (toolName ?? '').trim().toLowerCase().replaceAll('_', '-');
}

export function resolveToolActivityKind(toolName?: string | null): ToolActivityKind {
  const name = normalizeToolActivityName(toolName);
  const traits = KINDS.find(
    ({ names, fragments }) => names?.includes(name) || fragments?.some((fragment) => name.includes(fragment)),
  );
  return traits?.kind ?? 'other';
}

export function toolActivityProgressKey(kind: string | undefined): ToolActivityKind {
  return traitsOf(kind)?.kind ?? 'other';
}

export function toolActivityTitleKey(kind: string, toolName?: string | null): ToolActivityTitleKey {
  if (kind === 'thinking') return kind;
  const known = toolActivityProgressKey(kind);
  if (known !== 'memory') return known;
  return /^(?:get|list|fetch|search)-/.test(normalizeToolActivityName(toolName)) ? 'memoryRead' : 'memoryWrite';
}

export function toolActivityKindShortLabel(kind: string): string {
  return traitsOf(kind)?.shortLabel ?? kind;
}

export function toolActivityCountKey(kind: string): ToolActivityCountKey | undefined {
  return traitsOf(kind)?.countKey;
}

export function resolveToolDetailMode(toolName?: string | null): ToolDetailMode {
  return traitsOf(resolveToolActivityKind(toolName))?.detailMode ?? 'generic';
}

export function humanizeToolName(toolName?: string | null): string {
  return (toolName ?? '').replace(/[\s_-]+/g, ' ').trim() || 'tool';
}

export function toolActivityLabel(toolName?: string | null): string {
  return TOOL_LABELS.get(normalizeToolActivityName(toolName)) ?? humanizeToolName(toolName);
}

export function buildToolActivityHeaderSummary(rows: readonly { kind: string }[], maxKinds = 4): string {
  const kinds = new Set(rows.map((row) => row.kind).filter((kind) => kind !== 'thinking'));
  return [...kinds].slice(0, maxKinds).map(toolActivityKindShortLabel).join(' · ');
}
