import { plainFetch } from './postJson';

const isTextOrPage = ({ headers }: Response) => headers.get('Content-Type')?.startsWith('text/');

/**
 * Sends a request to the portal at `baseUrl`, and takes an answer with `status` only from the portal itself. A proxy
 * without a portal behind it refuses everything with a text or a page. Some portals word their own refusals like that,
 * too. The public configuration, which every portal has, tells the two apart.
 */
export async function confirmStatus(
  status: number,
  baseUrl: string,
  send: () => Promise<Response>,
  signal?: AbortSignal | null,
): Promise<Response> {
  const response = await send();
  if (response.status !== status || !isTextOrPage(response)) return response;
  const config = await plainFetch(`${baseUrl}/api/config/public`, { signal, cache: 'no-store' });
  // The portal may have come back in between. A page in place of the configuration is a web server's.
  return config.ok && !isTextOrPage(config) ? send() : new Response(null, { status: 503 });
}
