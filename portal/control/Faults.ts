import { json, type WholeReply } from '../http/reply.ts';
import type { FaultRule } from './FaultRule.ts';
import { NAMED_FAULTS, type FaultName, type NamedFault } from './namedFaults.ts';

type ArmedRule = { rule: FaultRule; name?: FaultName; left: number; toSkip: number };

/** The faults that are switched on. Of several rules that match a request, the oldest is used. */
export class Faults {
  #rules: ArmedRule[] = [];
  /** Named faults that happen inside a route, with how often each still does. */
  readonly #inside = new Map<FaultName, number>();

  add(rule: FaultRule, name?: FaultName): void {
    this.#rules.push({ rule, name, left: rule.times ?? Infinity, toSkip: rule.skip ?? 0 });
  }

  switchOn(name: FaultName, times?: number): void {
    this.switchOff(name);
    const fault: NamedFault = NAMED_FAULTS[name];
    if (fault.rules) for (const rule of fault.rules) this.add({ ...rule, times: times ?? rule.times }, name);
    else this.#inside.set(name, times ?? fault.times ?? Infinity);
  }

  switchOff(name: FaultName): void {
    this.#rules = this.#rules.filter((armed) => armed.name !== name);
    this.#inside.delete(name);
  }

  isOn(name: FaultName): boolean {
    return (this.#inside.get(name) ?? 0) > 0 || this.#rules.some((armed) => armed.name === name && armed.left > 0);
  }

  /** Whether the named fault happens now; uses up one of its times. */
  take(name: FaultName): boolean {
    const left = this.#inside.get(name) ?? 0;
    if (left > 0) this.#inside.set(name, left - 1);
    return left > 0;
  }

  takeRule(method: string, url: URL): FaultRule | undefined {
    for (const armed of this.#rules) {
      if (armed.left <= 0 || !matchesRequest(armed.rule, method, url)) continue;
      if (armed.toSkip > 0) {
        armed.toSkip -= 1;
        continue;
      }
      armed.left -= 1;
      return armed.rule;
    }
    return undefined;
  }

  clear(): void {
    this.#rules = [];
    this.#inside.clear();
  }
}

export function matchesRequest(wanted: { method?: string; path?: string }, method: string, url: URL): boolean {
  if (wanted.method && wanted.method.toUpperCase() !== method) return false;
  const [path = '', query] = (wanted.path ?? '*').split('?');
  const pattern = path.replace(/[^\w*]/g, '\\$&').replaceAll('*', '.*');
  return (
    new RegExp(`^${pattern}$`).test(url.pathname) &&
    [...new URLSearchParams(query)].every(([name, value]) => url.searchParams.get(name) === value)
  );
}

/** The rule's own answer, or nothing when the portal is to answer. */
export function faultReply({ status, headers, body }: FaultRule): WholeReply | undefined {
  if (status === undefined && body === undefined) return undefined;
  const content =
    typeof body === 'string' || body === undefined ? { headers: { 'Content-Type': 'text/plain' }, body } : json(body);
  return { status: status ?? 200, headers: { ...content.headers, ...headers }, body: content.body };
}
