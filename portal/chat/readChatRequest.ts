/*
 * Turns the untyped body of a chat request into a `ChatRequest` or throws a 400 that names the
 * faulty field. `readChatRequest` first checks the ids and the flat fields against a table, then
 * hands the nested parts to one reader each. Nothing here looks at stored data, so a request that
 * passes can still be refused when it is placed.
 */
import { Refusal } from '../http/reply.ts';
import { requireOneOf, requireText } from '../http/route.ts';
import { MODELS } from '../seed/models.ts';
import { isRecord, recordOrEmpty, type JsonRecord } from '../values.ts';

/**
 * Says that below `nodeId` the child at `activeIndex`, counted from 0, is the one shown, and that
 * this child is of type `branchType`.
 */
export type PathEntry = { nodeId: string; activeIndex: number; branchType: 'user' | 'assistant' };

/**
 * In an edit, `targetNodeId` is the answer that gets a new version below it, or the first message
 * itself when `parentNodeId` is the root marker. In a regeneration, `parentNodeId` is the user
 * message to answer again.
 */
export type Operation =
  | { type: 'edit'; parentNodeId: string; targetNodeId: string }
  | { type: 'regenerate'; parentNodeId: string };

export type ChatRequest = {
  conversationId: string;
  modelId: string;
  /**
   * The sender chooses `nodeId`. Sending a stored one again is how a retry is told from a new
   * message.
   */
  message: JsonRecord & { content: string; nodeId: string };
  activePath: PathEntry[];
  /**
   * Left undefined, the conversation keeps the first message that it shows now; 0 is a real
   * choice.
   */
  activeDialogIndex?: number;
  operation?: Operation;
  /** The media tools that are on for this turn. */
  mediaToolIds: unknown[];
};

/**
 * `expected` ends the sentence '"field" must be …' in the refusal, so it has to read on from
 * there.
 */
type Check = [expected: string, holds: (value: unknown) => boolean];

/**
 * Takes 0 and 3, but not -1, 1.5 or the text "3".
 */
const isIndex = (value: unknown): value is number => typeof value === 'number' && Number.isInteger(value) && value >= 0;
const TEXT: Check = ['a text', (value) => typeof value === 'string'];
const FLAG: Check = ['true or false', (value) => typeof value === 'boolean'];
const OBJECT: Check = ['an object', isRecord];
/**
 * An empty list passes, since `every` holds for no entries.
 */
const TEXTS: Check = ['a list of texts', (value) => Array.isArray(value) && value.every(TEXT[1])];
/**
 * `oneOf('auto', 'max')` reads 'auto or max' in the refusal and compares without conversion, so
 * "true" is not true.
 */
const oneOf = (...choices: unknown[]): Check => [choices.join(' or '), (value) => choices.includes(value)];

/** What a field must be when it is sent. */
const FIELD_CHECKS: Record<string, Check> = {
  prompt: TEXT,
  temperature: ['a number from 0 to 2', (value) => typeof value === 'number' && value >= 0 && value <= 2],
  encryption: FLAG,
  plugins: TEXTS,
  knowledgeGrounding: FLAG,
  groundingUserInitiated: oneOf(true),
  orvaneMode: oneOf('auto', 'preview', 'disabled'),
  knowledgeContext: OBJECT,
  selectedGroundingSources: TEXTS,
  reasoningEffort: TEXT,
  verbosity: oneOf('low', 'medium', 'high'),
  maxOutputMode: oneOf('auto', 'max'),
  fastMode: FLAG,
  hasPersistedRecord: FLAG,
  folderId: ['a text or null', (value) => value === null || typeof value === 'string'],
  activeDialogIndex: ['a whole number', isIndex],
  fileContents: [
    'a list of stored file records',
    (value) => Array.isArray(value) && value.every((file) => isRecord(file) && isRecord(file.metadata)),
  ],
  effectiveToolChannels: OBJECT,
  toolsPolicy: oneOf('normal', 'none'),
};

/** Validates the body of a chat request. `placeMessage` checks whether it fits the conversation. */
export function readChatRequest(body: JsonRecord): ChatRequest {
  const conversationId = requireText(body, 'conversationId');
  // A missing `id` is refused as well, since it doesn't equal the conversation id.
  if (body.id !== conversationId) throw new Refusal(400, '"id" must repeat "conversationId"');
  requireOneOf(body, 'usePolling', [true]);
  for (const [field, [expected, holds]] of Object.entries(FIELD_CHECKS)) {
    // Only undefined counts as not sent. A null is checked like any other value, and `folderId` is
    // the field that names it as valid. Fields without an entry in the table pass unchecked.
    if (body[field] !== undefined && !holds(body[field])) throw new Refusal(400, `"${field}" must be ${expected}`);
  }
  const { mediaToolIds } = recordOrEmpty(body.effectiveToolChannels);
  // The readers run in this order, so with several faults the model is reported before the
  // message, the path and the operation.
  return {
    conversationId,
    modelId: readModelId(body.model),
    message: readMessage(body.messages),
    activePath: readActivePath(body.activePath ?? []),
    activeDialogIndex: isIndex(body.activeDialogIndex) ? body.activeDialogIndex : undefined,
    operation: body.operation === undefined ? undefined : readOperation(body.operation),
    mediaToolIds: Array.isArray(mediaToolIds) ? mediaToolIds : [],
  };
}

function readModelId(model: unknown): string {
  if (!isRecord(model)) throw new Refusal(400, '"model" must be the whole model record');
  const id = requireText(model, 'id');
  // 'auto' skips the list, as the route replaces it with a model later. A listed model that is not
  // enabled is refused like an unknown one.
  if (id !== 'auto' && !MODELS.some((entry) => entry.id === id && entry.enabled)) {
    throw new Refusal(400, `The model "${id}" is not available`);
  }
  return id;
}

function readMessage(messages: unknown): ChatRequest['message'] {
  // Two messages are refused just like none, because earlier messages come from storage and not
  // from the request.
  const message: unknown = Array.isArray(messages) && messages.length === 1 ? messages[0] : undefined;
  if (!isRecord(message) || message.role !== 'user' || typeof message.content !== 'string') {
    throw new Refusal(400, '"messages" must hold exactly one user message with a "content"');
  }
  const hasFiles = [message.files, message.fileContents].some((list) => Array.isArray(list) && list.length > 0);
  // Text of blanks alone is fine once a file is attached in either list.
  if (message.content.trim() === '' && !hasFiles) throw new Refusal(400, 'The message has neither text nor files');
  // The other fields stay on the message, since `placeMessage` picks the ones to store. The
  // content is kept untrimmed.
  return { ...message, content: message.content, nodeId: requireText(message, 'nodeId') };
}

function readActivePath(path: unknown): PathEntry[] {
  // A function, so that an error is made only when one is thrown.
  const invalid = () => new Refusal(400, '"activePath" must be a list of {nodeId, activeIndex, branchType}');
  if (!Array.isArray(path)) throw invalid();
  return path.map((entry: unknown) => {
    if (!isRecord(entry) || !isIndex(entry.activeIndex)) throw invalid();
    const branchType = requireOneOf(entry, 'branchType', ['user', 'assistant'] as const);
    return { nodeId: requireText(entry, 'nodeId'), activeIndex: entry.activeIndex, branchType };
  });
}

function readOperation(operation: unknown): Operation {
  if (!isRecord(operation) || !isRecord(operation.branchingContext)) {
    throw new Refusal(400, '"operation" needs a "branchingContext"');
  }
  const context = operation.branchingContext;
  const type = requireOneOf(operation, 'type', ['edit', 'regenerate'] as const);
  // The two types must agree: 'edit' goes with 'user_branch' and 'regenerate' with
  // 'assistant_branch'.
  requireOneOf(context, 'type', [type === 'edit' ? 'user_branch' : 'assistant_branch']);
  const parentNodeId = requireText(context, 'parentNodeId');
  return type === 'edit'
    ? { type, parentNodeId, targetNodeId: requireText(context, 'targetNodeId') }
    : { type, parentNodeId };
}
