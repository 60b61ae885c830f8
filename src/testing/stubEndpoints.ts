import { scriptPortal, type SentRequest } from './scriptedPortal';

/**
 * Answers this test's requests by method and path, as in `'GET /api/plugins'`; others get a 404.
 * An answer is a `Response`, or a value to send as JSON. Returns the list of requests sent so far.
 */
export function stubEndpoints(answers: Record<string, (body: unknown) => unknown>): SentRequest[] {
  return scriptPortal(async ({ method, path, body }) => {
    const answer = (await answers[`${method} ${path}`]?.(body)) ?? new Response(null, { status: 404 });
    return answer instanceof Response ? answer : Response.json(answer);
  });
}
