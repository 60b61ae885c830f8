export type ToolActivityKind =
  | 'web'
  | 'webget'
  | 'grounding'
  | 'knowledgebase'
  | 'memory'
  | 'document'
  | 'subagent'
  | 'image'
  | 'email'
  | 'attachment'
  | 'other';

export type ToolActivityTitleKey = Exclude<ToolActivityKind, 'memory'> | 'memoryRead' | 'memoryWrite' | 'thinking';
export type ToolActivityCountKey = 'results' | 'pages' | 'sources';
export type ToolDetailMode = 'websearch' | 'webget' | 'generic';

/** One entry of a message's "toolActivity" metadata, as the server stores and streams it. */
export type ToolActivityRow = {
  id: string;
  toolName: string;
  title?: string;
  /** "running", "done" or "error"; any other is shown as finished. */
  status: string;
  detail?: string;
  count?: number;
  startedAt?: number;
  durationMs?: number;
};

export type ActivityRow = ToolActivityRow & {
  kind: ToolActivityKind;
  title: string;
  titleKey: ToolActivityTitleKey;
  toolLabel: string;
  countKey?: ToolActivityCountKey;
  detailMode: ToolDetailMode;
  /** The bodies of this tool's executed blocks, in text order. */
  yamlContents: string[];
};

export type TimelineEntry =
  | { type: 'tool'; row: ActivityRow }
  | { type: 'thinking'; id: 'reasoning'; startedAt: number; isRunning: boolean }
  | { type: 'progress'; id: 'active-progress'; label: string };

export type ActivityHeader = {
  state: 'usingTools' | 'thinking' | 'usedTools' | 'thought';
  count: number;
  /** How long the model reasoned. */
  durationMs?: number;
  hint: string;
  runningKind?: ToolActivityKind;
};

export type AssistantActivityModel = {
  isEmpty: boolean;
  rows: ActivityRow[];
  timeline: TimelineEntry[];
  reasoning: { text: string; durationMs?: number } | null;
  isThinking: boolean;
  isBusy: boolean;
  header: ActivityHeader;
};
