import type { ActivePathEntry, BranchContext, ChatOperation } from '@/core/dialog/types';
import type { ChatMessage } from '@/core/messages/types';
import type { ModelEntry } from '@/core/models/types';
import type { KnowledgeContext } from '@/core/settings/knowledgeContextType';
import type { ChatSettings } from '@/core/settings/types';
import type { DetectedPlugin, EffectiveToolChannels, ToolsPolicy } from '@/core/tools/types';
import type { FileContent } from '@/core/uploads/types';

/** What the client's request record and the wire body have in common. */
type ChatTurnFields = Pick<ChatSettings['ai'], 'reasoningEffort' | 'verbosity' | 'maxOutputMode'> & {
  conversationId: string;
  model: ModelEntry;
  /** The new user message alone: the server holds the history. */
  messages: ChatMessage[];
  prompt: string;
  temperature: number;
  encryption?: boolean;
  plugins?: string[];
  knowledgeGrounding?: boolean;
  groundingUserInitiated?: boolean;
  orvaneMode?: string;
  knowledgeContext?: KnowledgeContext;
  fastMode?: boolean;
  hasPersistedRecord?: boolean;
  folderId?: string | null;
  activePath?: ActivePathEntry[];
  activeDialogIndex?: number;
  operation?: ChatOperation;
};

/** One turn on its way from the screen through the turn controller to the transport. */
export type ChatSendRequest = ChatTurnFields & {
  /** Missing while web research is off. */
  groundingSources?: string[];
  effectiveToolChannels?: EffectiveToolChannels;
  /** Stays in the client: the screen names the plugins that were switched on for the turn. */
  autoDetectedPlugins?: DetectedPlugin[];
};

export type ChatBodyCoreFields = ChatTurnFields & {
  selectedGroundingSources?: string[];
  usePolling?: boolean;
  sub_agent_mode?: string;
  sub_agent_model_id?: string;
  sub_agent_max_concurrency?: number;
};

export type ChatBodyCore = ChatBodyCoreFields & {
  plugins: string[];
  usePolling: boolean;
  folderId: string | null;
};

/** The JSON object posted to the chat endpoint. */
export type ChatRequestBody = ChatBodyCore & {
  id: string;
  proxyConnection: true;
  fileContents?: FileContent[];
  effectiveToolChannels?: EffectiveToolChannels;
  toolsPolicy?: ToolsPolicy;
};

/** One send, as it is committed and kept for a retry. */
export type SendArgs = {
  conversationId: string;
  userMessage: ChatMessage;
  model: ModelEntry;
  /** The list to show at once. */
  nextMessages: ChatMessage[];
  operation?: ChatOperation;
  branchContextOverride?: BranchContext;
  /** The user has confirmed this text in the privacy preview. */
  isConfirmed?: true;
};

/** A message to send again. Its model is chosen at that moment. */
export type Resend = Omit<SendArgs, 'model'>;
