import type { MentionHttpAdapter } from '@/core/mentions/types';

/** Answers each path with its entry, and fails with an entry that is an error. Any other path has an empty body. */
export function adapterOf(answers: Record<string, unknown>): MentionHttpAdapter {
  async function answer(path: string) {
    const data = answers[path];
    if (data instanceof Error) throw data;
    return { status: 200, data };
  }
  return { get: answer, post: answer };
}
