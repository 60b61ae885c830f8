import type { OrvaneMetadata } from '@/core/orvane/types';
import { asRecord, finiteNumber, isRecord, trimmedText, type UnknownRecord } from '@/core/values/narrow';
import { responsesOf } from './messageTree';
import type { ChatMessage, MessageInfoFields, MessageModel } from './types';

const INFO_FIELDS: readonly (keyof MessageInfoFields)[] = [
  'completion_tokens',
  'streamingDuration',
  'processing_metrics',
  'privacyData',
  'model',
  'plugins',
  'fileContents',
  'file',
  'agentExecution',
  'attachedEmailIds',
  'orvaneMetadata',
];

function acceptedEntries<Entry>(value: unknown, accepts: (entry: unknown) => entry is Entry): Entry[] | undefined {
  if (!Array.isArray(value)) return undefined;
  const entries = value.filter(accepts);
  return entries.length > 0 ? entries : undefined;
}

const isMetric = (entry: unknown): entry is object => typeof entry === 'object' && entry !== null;
const isPluginId = (entry: unknown): entry is string => trimmedText(entry) !== undefined;
const isNamedFile = (value: unknown): value is { filename: string } =>
  isRecord(value) && trimmedText(value.filename) !== undefined;
const isEmailReference = (entry: unknown): entry is { messageId: string; userEmail: string } =>
  isRecord(entry) && typeof entry.messageId === 'string' && typeof entry.userEmail === 'string';

function readModel(source: UnknownRecord): MessageModel | undefined {
  const model = asRecord(source.model);
  const name = trimmedText(model?.name);
  const id = trimmedText(model?.id) ?? name;
  if (id) return { id, name: name ?? id };

  const settingsName = trimmedText(asRecord(source.modelSettings)?.name);
  const modelId = trimmedText(source.modelId) ?? settingsName;
  return modelId ? { id: modelId, name: settingsName ?? modelId } : undefined;
}

/**
 * Sets the information fields that a stored node or a server message holds in a well-formed shape, in place.
 * Field by field, since it runs for every node of a chat and a loop over the names is much slower.
 */
export function assignMessageInfoFields(message: ChatMessage, source: UnknownRecord): ChatMessage {
  const tokens = finiteNumber(source.completion_tokens);
  const duration = finiteNumber(source.streamingDuration);
  const metrics = acceptedEntries(source.processing_metrics, isMetric);
  const model = readModel(source);
  const plugins = acceptedEntries(source.plugins, isPluginId);
  const emails = acceptedEntries(source.attachedEmailIds, isEmailReference);

  if (tokens !== undefined) message.completion_tokens = tokens;
  if (duration !== undefined) message.streamingDuration = duration;
  if (metrics) message.processing_metrics = metrics;
  if (isRecord(source.privacyData)) message.privacyData = source.privacyData;
  if (model) message.model = model;
  if (plugins) message.plugins = plugins;
  if (Array.isArray(source.fileContents)) message.fileContents = source.fileContents;
  if (isNamedFile(source.file)) message.file = source.file;
  if (isRecord(source.agentExecution)) message.agentExecution = source.agentExecution;
  if (emails) message.attachedEmailIds = emails;
  if (isRecord(source.orvaneMetadata)) message.orvaneMetadata = source.orvaneMetadata as OrvaneMetadata;
  return message;
}

export function applyMessageInfoFieldsFromRecord(message: ChatMessage, source: UnknownRecord): ChatMessage {
  return assignMessageInfoFields({ ...message }, source);
}

function isMissing(value: unknown): boolean {
  if (value === undefined || value === null) return true;
  return typeof value === 'object' && Object.keys(value).length === 0;
}

function withMissingFields(message: ChatMessage, source: ChatMessage): ChatMessage {
  const taken = INFO_FIELDS.filter((field) => isMissing(message[field]) && !isMissing(source[field]));
  return { ...message, ...Object.fromEntries(taken.map((field) => [field, source[field]])) };
}

/** Fills the information that a message and its responses lack from another copy of the same message. */
export function overlayMessageInfoFieldsWhenMissing(message: ChatMessage, source?: ChatMessage | null): ChatMessage {
  if (!source) return message;
  const result = withMissingFields(message, source);
  const waiting = [{ copy: result, source }];
  for (let pair = waiting.pop(); pair; pair = waiting.pop()) {
    const responses = responsesOf(pair.copy);
    if (responses.length === 0) continue;
    const sourceResponses = responsesOf(pair.source);
    pair.copy.responses = responses.map((response, index) => {
      const match = response.nodeId
        ? sourceResponses.find((candidate) => candidate.nodeId === response.nodeId)
        : sourceResponses[index];
      if (!match) return response;
      const copy = withMissingFields(response, match);
      waiting.push({ copy, source: match });
      return copy;
    });
  }
  return result;
}
