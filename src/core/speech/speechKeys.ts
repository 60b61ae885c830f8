import type { ChatMessage } from '@/core/messages/types';
import { asText, trimmedText } from '@/core/values/narrow';

export const DEFAULT_TTS_VOICE = 'nova';
export const DEFAULT_TTS_MODEL = 'gpt-4o-mini-tts';
export const DEFAULT_TTS_SPEED = 1;

const SIGNATURE_OPENING_LENGTH = 64;

export type TtsDefaults = { voice: string; model: string; speed: number };

export function resolveTtsDefaults(settings?: { voice?: string; model?: string }): TtsDefaults {
  return {
    voice: trimmedText(settings?.voice) ?? DEFAULT_TTS_VOICE,
    model: trimmedText(settings?.model) ?? DEFAULT_TTS_MODEL,
    speed: DEFAULT_TTS_SPEED,
  };
}

/** The raw text, with its markdown. */
export function speechTextOf(message: ChatMessage): string {
  return (asText(message.content) || asText(message.partialText) || '').trim();
}

/** Names a speech by its text and voice. Unlike the cache key, it stays the same when the answer gets its node id. */
export function buildTtsContentSignature(message: ChatMessage, voice: string, model: string, speed: number): string {
  const text = speechTextOf(message);
  const roundedSpeed = (Math.round(speed * 10) / 10).toFixed(1);
  return `${text.slice(0, SIGNATURE_OPENING_LENGTH)}::${text.length}|${voice}|${model}|${roundedSpeed}`;
}

export function isSameTtsMessage(
  signature: string | undefined,
  message: ChatMessage,
  voice: string,
  model: string,
  speed: number,
): boolean {
  return Boolean(signature) && signature === buildTtsContentSignature(message, voice, model, speed);
}

export function buildMessageTtsCacheKey(
  message: ChatMessage,
  position: number,
  voice: string,
  model: string,
  speed: number,
): string {
  const nodeId = trimmedText(message.nodeId);
  const signature = buildTtsContentSignature(message, voice, model, speed);
  return `${nodeId ? `node-${nodeId}` : `fallback-${position}`}-${signature}`;
}

export function resolveMessageTrackId(message: ChatMessage, position: number): string {
  const nodeId = trimmedText(message.nodeId);
  if (nodeId) return `node-${nodeId}`;
  const id = asText(message.metadata?.id);
  return id ? `meta-${id}` : `idx-${position}`;
}

export function buildTtsFileName(message: ChatMessage, position: number): string {
  return `assistant-response-${trimmedText(message.nodeId) ?? position + 1}.mp3`;
}

export function cacheKeyToSafeFileName(cacheKey: string): string {
  return `${cacheKey.replace(/[^\w.-]/g, '_')}.mp3`;
}
