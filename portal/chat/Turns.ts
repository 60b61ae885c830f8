import type { Faults } from '../control/Faults.ts';
import type { Pace } from '../Pace.ts';
import type { AccountData } from '../storage/AccountData.ts';
import type { DialogNode } from '../storage/dialogTree.ts';
import { planAnswer, type ScriptedAnswer } from './planAnswer.ts';
import { storeAnswer, storeGrowingAnswer, type AnswerPlace } from './storeAnswer.ts';
import { Turn, type Outcome } from './Turn.ts';

const KEEP_FINISHED_MS = 60_000;

/** The latest turn of each conversation. */
export class Turns {
  readonly #turns = new Map<string, Turn>();
  readonly #faults: Faults;
  readonly #pace: Pace;
  readonly #log: (line: string) => void;
  #scripts: ScriptedAnswer[] = [];

  constructor(faults: Faults, pace: Pace, log: (line: string) => void) {
    this.#faults = faults;
    this.#pace = pace;
    this.#log = log;
  }

  start(place: AnswerPlace, question: DialogNode, mediaToolIds: readonly unknown[]): void {
    const script = this.#scripts.shift();
    const plan = planAnswer({
      question,
      model: place.model,
      mediaToolIds,
      pace: this.#pace,
      faults: this.#faults,
      script,
    });
    const store = (outcome: Outcome) => this.#logFailure(() => storeAnswer(place, outcome));
    const onGrow = this.#faults.take('answer-stored-growing')
      ? (text: string) => this.#logFailure(() => storeGrowingAnswer(place, text))
      : undefined;
    this.#turns.set(keyOf(place.data, place.conversationId), new Turn({ ...place, plan, store, onGrow }));
  }

  /** Answers are stored from a timer, where a full disk would otherwise end the whole process. */
  #logFailure(store: () => void): void {
    try {
      store();
    } catch (error) {
      this.#log(`An answer could not be stored: ${String(error)}`);
    }
  }

  find(data: AccountData, conversationId: string): Turn | undefined {
    const turn = this.#turns.get(keyOf(data, conversationId));
    const isForgotten = turn?.endedAt !== undefined && Date.now() - turn.endedAt > KEEP_FINISHED_MS;
    return isForgotten ? undefined : turn;
  }

  script(answer: ScriptedAnswer): void {
    this.#scripts.push(answer);
  }

  release(): void {
    for (const turn of this.#turns.values()) turn.release();
  }

  countStreams(): number {
    return [...this.#turns.values()].reduce((sum, turn) => sum + turn.listeners.size, 0);
  }

  clear(): void {
    for (const turn of this.#turns.values()) turn.settle();
    this.#turns.clear();
    this.#scripts = [];
  }
}

function keyOf(data: AccountData, conversationId: string): string {
  return `${data.ownerId}/${conversationId}`;
}
