import { bytesToBase64 } from '@/core/values/base64';

export function bytesToBase64Url(bytes: Uint8Array): string {
  return bytesToBase64(bytes).replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '');
}

/** Nothing unless the input is Base64 URL and its bytes are UTF-8. */
export function base64UrlToText(encoded: string): string | undefined {
  const base64 = encoded.replaceAll('-', '+').replaceAll('_', '/');
  try {
    const binary = atob(base64.padEnd(Math.ceil(base64.length / 4) * 4, '='));
    // Percent-decoding is the one strict UTF-8 decoder that every engine has.
    return decodeURIComponent(
      Array.from(binary, (byte) => `%${byte.charCodeAt(0).toString(16).padStart(2, '0')}`).join(''),
    );
  } catch {
    return undefined;
  }
}
