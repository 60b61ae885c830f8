import { Refusal } from './reply.ts';
import type { Call } from './route.ts';

/** The parts of a multipart request by name: texts and `File`s. */
export async function readForm({ bytes, headers }: Call): Promise<Record<string, unknown>> {
  const form = await new Response(bytes, { headers: { 'Content-Type': headers['content-type'] ?? '' } })
    .formData()
    .catch(() => {
      throw new Refusal(400, 'An upload must be multipart form data');
    });
  // Typed by hand: in this project's types `FormData` is React Native's, which can't be read.
  return Object.fromEntries(form as unknown as Iterable<[string, unknown]>);
}
