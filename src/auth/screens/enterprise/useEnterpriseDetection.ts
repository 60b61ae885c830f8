import { useEffect, useRef, useState } from 'react';
import { fetchEnterpriseDomains } from '@/auth/flows/fetchEnterpriseDomains';
import { matchEnterpriseDomain, type EnterpriseMatch } from '@/core/auth/enterpriseDomains';

const TYPING_PAUSE_MS = 400;

/** The last list that came. The enterprise screen needs at once what the form before it has read. */
let lastList: unknown[] = [];

async function readDomains(): Promise<unknown[]> {
  const list = await fetchEnterpriseDomains();
  if (list.length > 0) lastList = list;
  return lastList;
}

/** The organisation of the address being typed. It follows once the typing pauses, or at once on `checkNow`. */
export function useEnterpriseDetection(email: string, delayMs = TYPING_PAUSE_MS) {
  const [domains, setDomains] = useState(lastList);
  const [match, setMatch] = useState<EnterpriseMatch | null>(() => matchEnterpriseDomain(email, domains));
  const pendingList = useRef<Promise<unknown[]>>(undefined);

  useEffect(() => {
    pendingList.current = readDomains();
    void pendingList.current.then(setDomains);
  }, []);

  useEffect(() => {
    const timer = setTimeout(() => setMatch(matchEnterpriseDomain(email, domains)), delayMs);
    return () => clearTimeout(timer);
  }, [email, domains, delayMs]);

  function checkNow(): EnterpriseMatch | null {
    const current = matchEnterpriseDomain(email, domains);
    setMatch(current);
    return current;
  }

  /** Await this before sending a password: the list may be late, and the public portal must not get an organisation's. */
  async function checkWhenListed(): Promise<EnterpriseMatch | null> {
    const current = matchEnterpriseDomain(email, (await pendingList.current) ?? []);
    setMatch(current);
    return current;
  }

  return { match, checkNow, checkWhenListed };
}
