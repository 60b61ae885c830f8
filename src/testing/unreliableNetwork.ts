import { wait } from '@/platform/wait';
import { connectionLost, type Exchange } from './inProcessPortal';

export function seededRandom(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state + 0x6d_2b_79_f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

export const hang = () => new Promise<never>(() => {});

/** Delays some events, doubles some, and now and then ends the stream in the middle of one or lets it fall silent. */
function disturb(random: () => number): TransformStream<Uint8Array, Uint8Array> {
  let isSilent = false;
  return new TransformStream({
    async transform(bytes, stream) {
      const roll = random();
      isSilent ||= roll > 0.995;
      if (isSilent) return;
      if (roll < 0.02) {
        stream.enqueue(bytes.slice(0, Math.floor(random() * bytes.length)));
        return stream.terminate();
      }
      if (roll < 0.25) await wait(random() * 80);
      stream.enqueue(bytes);
      if (roll > 0.85) stream.enqueue(bytes);
    },
    flush: () => (isSilent ? hang() : undefined),
  });
}

const FAULTS: Record<string, (deliver: Exchange['deliver'], ms: number) => Promise<Response>> = {
  'arrives late': (deliver, ms) => wait(ms).then(deliver),
  'is answered late': (deliver, ms) => deliver().then((response) => wait(ms).then(() => response)),
  'is refused': async () => Response.json({ error: 'Busy' }, { status: 503 }),
  'is refused late': (_, ms) => wait(ms).then(() => Response.json({ error: 'Down' }, { status: 500 })),
  'is lost': () => Promise.reject(connectionLost()),
  'loses its answer': (deliver) => deliver().then((response) => discard(response, Promise.reject(connectionLost()))),
  'is taken but answered with 500': (deliver) =>
    deliver().then((response) => discard(response, Promise.resolve(Response.json({ error: 'Down' }, { status: 500 })))),
  hangs: hang,
  'hangs after it arrived': (deliver) => deliver().then((response) => discard(response, hang())),
};

function discard(response: Response, instead: Promise<Response>): Promise<Response> {
  void response.body?.cancel();
  return instead;
}

/** Carries requests so that `faultRate` of them, and twice as many chat requests, meet a fault. */
export function unreliableNetwork(random: () => number, faultRate: number, log: (line: string) => void) {
  const faults = Object.entries(FAULTS);
  return async ({ method, path, deliver }: Exchange): Promise<Response> => {
    const isHit = random() < (path === '/api/chat' ? 2 * faultRate : faultRate);
    const [name, fault] = (isHit && faults[Math.floor(random() * faults.length)]) || [];
    if (name) log(`${method} ${path} ${name}`);
    await wait(random() * 40);
    const response = await (fault ? fault(deliver, random() * 5000) : deliver());
    return path.includes('/sse/') && response.ok
      ? new Response(response.body?.pipeThrough(disturb(random)), response)
      : response;
  };
}
