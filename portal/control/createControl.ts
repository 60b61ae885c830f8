import type { TokenAnswer } from '../auth/Sessions.ts';
import type { ScriptedAnswer } from '../chat/planAnswer.ts';
import { Refusal } from '../http/reply.ts';
import { createMediaControl, type MediaControl } from '../media/createMediaControl.ts';
import type { Portal } from '../Portal.ts';
import { DEMO } from '../seed/accounts.ts';
import { buildConversation, type ConversationSketch } from '../seed/buildConversation.ts';
import type { RecordKind } from '../storage/AccountData.ts';
import { toFlatMessages, type FlatMessage } from '../storage/conversationForms.ts';
import { requireConversation } from '../storage/conversationWrites.ts';
import type { Conversation } from '../storage/dialogTree.ts';
import { copyJson } from '../toJson.ts';
import type { JsonRecord } from '../values.ts';
import type { FaultRule } from './FaultRule.ts';
import { isFaultName, NAMED_FAULTS, type FaultName } from './namedFaults.ts';
import type { RequestFilter, SeenRequest } from './RequestLog.ts';

/** Steers a portal from a test. What is read is a copy; `email` is the demo account's unless given. */
export type PortalControl = {
  addFault(...rules: FaultRule[]): void;
  /** `times` replaces how often the fault happens. */
  switchOn(name: FaultName, times?: number): void;
  switchOff(name: FaultName): void;
  namedFaults(): { name: FaultName; does: string; isOn: boolean }[];
  clearFaults(): void;
  /** Back to the seed: no sessions, faults or requests. */
  reset(): void;

  /** Oldest first. The filter's path is written as in a fault rule. */
  requests(filter?: RequestFilter): SeenRequest[];
  clearRequests(): void;

  /** Replaces the whole configuration. */
  setPublicConfig(config: JsonRecord): void;

  /** For the access tokens issued from now on. */
  setTokenLifetime(seconds: number): void;
  issueTokens(email?: string): TokenAnswer;
  /** Every access token runs out; a refresh still works. */
  expireTokens(): void;
  /** As when signed out elsewhere. Without `email`: everybody's sessions. */
  endSession(email?: string): void;

  readSettings(email?: string): JsonRecord;
  patchSettings(changes: JsonRecord, email?: string): void;
  readRecords(kind: RecordKind, email?: string): JsonRecord[];

  listConversations(email?: string): Conversation[];
  readConversation(id: string, email?: string): Conversation | undefined;
  /** The active path, without nested `responses`. */
  readMessages(id: string, email?: string): FlatMessage[];
  putConversation(conversation: Conversation, email?: string): void;
  /** Returns the new conversation's id. */
  addConversation(sketch: ConversationSketch, email?: string): string;
  addConversations(sketches: ConversationSketch[], email?: string): string[];

  /** Scripts are used in the order given, one for each turn. */
  scriptAnswer(answer: ScriptedAnswer): void;
  /** Lets answers go on that wait at their `holdAfter`. */
  releaseAnswers(): void;
  openStreams(): number;

  media: MediaControl;
};

export function createControl(portal: Portal): PortalControl {
  const { accounts, faults, requests, sessions, turns } = portal;

  function accountOf(email = DEMO.email) {
    const account = accounts.findByEmail(email);
    if (!account) throw new Refusal(404, `The local portal has no account ${email}`);
    return account;
  }
  const dataOf = (email?: string) => accounts.dataOf(accountOf(email));
  const addConversation = (sketch: ConversationSketch, email?: string) =>
    dataOf(email).saveConversation(buildConversation(sketch)).id;

  return {
    addFault: (...rules) => rules.forEach((rule) => faults.add(rule)),
    switchOn: (name, times) => faults.switchOn(name, times),
    switchOff: (name) => faults.switchOff(name),
    namedFaults: () =>
      Object.keys(NAMED_FAULTS)
        .filter(isFaultName)
        .map((name) => ({ name, does: NAMED_FAULTS[name].does, isOn: faults.isOn(name) })),
    clearFaults: () => faults.clear(),
    reset: () => portal.reset(),

    requests: (filter) => requests.list(filter),
    clearRequests: () => requests.clear(),

    setPublicConfig(config) {
      portal.publicConfig = copyJson(config);
    },

    setTokenLifetime(seconds) {
      sessions.accessSeconds = seconds;
    },
    issueTokens: (email) => sessions.issue(accountOf(email)),
    expireTokens: () => sessions.expireAccessTokens(),
    endSession: (email) => sessions.end(email === undefined ? undefined : accountOf(email)),

    readSettings: (email) => copyJson(dataOf(email).settings),
    patchSettings(changes, email) {
      const data = dataOf(email);
      data.settings = copyJson({ ...data.settings, ...changes });
    },
    readRecords: (kind, email) => copyJson(dataOf(email).records[kind].all()),

    listConversations: (email) => dataOf(email).conversations.all().map(copyJson),
    readConversation(id, email) {
      const conversation = dataOf(email).conversations.get(id);
      return conversation && copyJson(conversation);
    },
    readMessages: (id, email) => copyJson(toFlatMessages(requireConversation(dataOf(email), id), 0)),
    putConversation: (conversation, email) => void dataOf(email).saveConversation(copyJson(conversation)),
    addConversation,
    addConversations: (sketches, email) => sketches.map((sketch) => addConversation(sketch, email)),

    scriptAnswer: (answer) => turns.script(answer),
    releaseAnswers: () => turns.release(),
    openStreams: () => turns.countStreams(),

    media: createMediaControl(portal.mediaRuns, dataOf),
  };
}
