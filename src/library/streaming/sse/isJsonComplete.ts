import { isScanClosed, scanJson } from '@/core/streaming/sse/scanJson';

/** Whether brackets and quotes are balanced; the text may still be no JSON. */
export const isJsonComplete = (text: string) => isScanClosed(scanJson(text));
