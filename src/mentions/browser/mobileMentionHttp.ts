import { apiRequest, sendJson } from '@/api/client/apiRequest';
import type { MentionHttpAdapter, MentionHttpOptions } from '@/core/mentions/types';

export function appendQueryParams(path: string, { params = {} }: MentionHttpOptions = {}): string {
  const query = new URLSearchParams();
  for (const [name, value] of Object.entries(params)) {
    if (value !== undefined && value !== null && value !== '') query.append(name, String(value));
  }
  const text = query.toString();
  return text ? `${path}${path.includes('?') ? '&' : '?'}${text}` : path;
}

/** An error status rejects, whatever `validateStatus` says. */
export const mobileMentionHttp: MentionHttpAdapter = {
  get: async (path, options) => ({
    status: 200,
    data: await apiRequest(appendQueryParams(path, options)),
  }),
  post: async (path, body, options) => ({
    status: 200,
    data: await sendJson('POST', appendQueryParams(path, options), body),
  }),
};
