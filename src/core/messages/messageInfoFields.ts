import type { OrvaneMetadata } from '@/core/orvane/types';
import { asRecord, finiteNumber, isRecord, trimmedText, type UnknownRecord } from '@/core/values/narrow';
import type { ChatMessage, MessageModel } from './types';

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
