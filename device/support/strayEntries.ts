const sandbox = globalThis as unknown as { host: { fetch: typeof fetch } };

const STRAYS = [null, 'stray', 7, {}];

function addStrays(value: unknown): unknown {
  if (Array.isArray(value)) return [...STRAYS, ...value.map(addStrays)];
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(Object.entries(value).map(([field, content]) => [field, addStrays(content)]));
}

/** From now on, strays stand in every list that the app reads. What it sends stays as it is. */
export function putStraysIntoEveryList(): void {
  const { fetch } = sandbox.host;
  sandbox.host.fetch = async (address, request) => {
    const answer = await fetch(address, request);
    const isRead = request?.method === 'GET' && answer.headers.get('content-type')?.includes('json');
    if (!isRead) return answer;
    const { status, headers } = answer;
    const HostResponse = answer.constructor as typeof Response;
    return new HostResponse(JSON.stringify(addStrays(await answer.json())), { status, headers });
  };
}
