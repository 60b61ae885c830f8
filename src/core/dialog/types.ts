export type BranchType = 'user' | 'assistant';

export type DurableStreamingStatus = 'idle' | 'streaming' | 'completed' | 'interrupted' | 'error';

export type BranchMetadata = {
  /** Number of alternatives at the branch point. */
  totalBranches: number;
  createdAt: string;
  lastBranchedAt?: string;
};

/** How an edited version of a user message was made. */
export type UserBranchInfo = {
  branchIndex: number;
  createdAt: string;
  /** The version that was shown when the edit was made. */
  editedFrom: number;
  /** Only on edits in the middle of a conversation. */
  parentAssistantBranchContext?: {
    parentAssistantBranchIndex: number;
    parentDialogIndex: number;
    depth: number;
  };
};

/**
 * One message of the stored tree. The server may leave out any field and add others, which must survive a save;
 * readers check what they use.
 */
export type DialogNode = {
  type?: BranchType;
  text?: string;
  nodeId?: string;
  parentNodeId?: string;
  timestamp?: string;
  /** Under a user node its answers; under an answer the next user message and its edited versions. */
  response?: DialogNode[];
  activeAssistantBranchIndex?: number;
  activeUserBranchIndex?: number;
  assistantBranchMetadata?: Partial<BranchMetadata>;
  userBranchMetadata?: Partial<BranchMetadata>;
  userBranchInfo?: UserBranchInfo;
  files?: unknown[];
  metadata?: Record<string, unknown>;
  modelId?: string;
  model?: { id?: string; name?: string };
  modelSettings?: Record<string, unknown>;
  partialText?: string;
  durableStreamingStatus?: DurableStreamingStatus;
  [field: string]: unknown;
};

/** The stored conversation with all its branches. Fields not named here pass through unchanged. */
export type RawDialog = {
  id?: string;
  title?: string;
  /** The first user message and each edited version of it, in creation order. */
  dialog?: DialogNode[];
  activeDialogIndex?: number;
  dialogBranchMetadata?: Partial<BranchMetadata>;
  last_modified_timestamp?: string;
  /** Filled in by the server; never sent back. */
  owner_id?: unknown;
  [field: string]: unknown;
};

/** What a conversation knows about the versions of its first message. */
export type ConversationBranchFields = {
  activeDialogIndex?: number;
  dialogBranchMetadata?: Partial<BranchMetadata>;
};

/** One branch point on the active path. `branchType` is the role of the alternatives, not of their owner. */
export type ActivePathEntry = {
  nodeId: string;
  activeIndex: number;
  branchType: BranchType;
};

/** Tells the server which path through the tree a turn continues. */
export type BranchContext = {
  activePath?: ActivePathEntry[];
  activeDialogIndex?: number;
};

export type EditOperation = {
  type: 'edit';
  targetMessageIndex?: number;
  branchingContext: {
    type: 'user_branch';
    parentNodeId: string;
    targetNodeId: string;
    activeUserBranchIndex: number;
    totalUserBranches: number;
    userBranchInfo: UserBranchInfo;
    activePath?: ActivePathEntry[];
  };
};

export type RegenerateOperation = {
  type: 'regenerate';
  targetMessageIndex?: number;
  branchingContext: {
    type: 'assistant_branch';
    parentNodeId: string;
    targetNodeId?: string;
    activeAssistantBranchIndex: number;
    totalAssistantBranches?: number;
    activePath?: ActivePathEntry[];
  };
};

export type ChatOperation = EditOperation | RegenerateOperation;

/** What the chat remembers of the answer being regenerated, to find where the new text goes. */
export type RegenerateStreamTarget = {
  nodeId?: string;
  metadataId?: string;
  targetIndex: number;
};

export type BranchNavigatorState = {
  totalBranches: number;
  currentIndex: number;
  branchType: BranchType;
  isRootLevel?: true;
};

export type BranchNavigatorPlacement = {
  state: BranchNavigatorState;
  /** The node whose active index a switch changes. */
  ownerNodeId: string;
  branchType: BranchType;
  isRootLevel?: true;
};

export type BranchChange = {
  isRootLevel?: boolean;
  branchIndex: number;
  /** The owner of the alternatives; not used at root level. */
  parentNodeId?: string;
  branchType: BranchType;
};
