// One answer being written. It runs whether or not anybody listens. At its end the answer is stored
// first and the listeners are told second, so that an app that reads on "completed" finds it.
import { randomUUID } from 'node:crypto';
import { pieceEnd } from '../values.ts';
import type { AnswerPlan } from './planAnswer.ts';

export type Outcome = {
  status: 'completed' | 'interrupted' | 'error';
  text: string;
  firstPieceMs: number;
  durationMs: number;
};

type TurnListener = { onPiece(text: string): void; onEnd(): void };

type TurnSetup = {
  conversationId: string;
  questionId: string;
  plan: AnswerPlan;
  store: (outcome: Outcome) => void;
  onGrow?: (text: string) => void;
};

export class Turn {
  readonly listeners = new Set<TurnListener>();
  readonly plan: AnswerPlan;
  revision = 1;
  endedAt: number | undefined;

  readonly #setup: TurnSetup;
  readonly #sessionId = randomUUID();
  readonly #startedAt = Date.now();
  #status: 'thinking' | 'streaming' | 'completed' | 'error' = 'thinking';
  #written = 0;
  #firstPieceAt: number | undefined;
  #holdAfter: number;
  #timer: NodeJS.Timeout | undefined;
  #unstored: Outcome | undefined;

  constructor(setup: TurnSetup) {
    this.#setup = setup;
    this.plan = setup.plan;
    this.#holdAfter = setup.plan.holdAfter ?? Infinity;
    this.#writeIn(setup.plan.firstPieceMs);
  }

  /** How much of the answer is written, from 0 to 1. */
  get progress(): number {
    return this.#written / Math.max(1, this.plan.text.length);
  }

  statusRecord() {
    return {
      status: this.#status,
      currentText: this.plan.text.slice(0, this.#written),
      streamRevision: this.revision,
      assistantTurnRevision: 1,
      conversationId: this.#setup.conversationId,
      streamingSessionId: this.#sessionId,
      triggeringUserNodeId: this.#setup.questionId,
      live: true,
      ...(this.#status === 'error' && { error: this.plan.error, errorCode: 'MODEL_ERROR' }),
    };
  }

  listen(listener: TurnListener): void {
    this.listeners.add(listener);
    if (this.#status === 'thinking' && this.plan.startsWhenHeard) this.#writeIn(0);
  }

  release(): void {
    const isHeld = this.#written >= this.#holdAfter;
    this.#holdAfter = Infinity;
    if (isHeld && this.endedAt === undefined) this.#writeIn(0);
  }

  /** Keeps the text so far as an interrupted answer. False when the turn was over already. */
  stop(): boolean {
    if (this.endedAt !== undefined) return false;
    this.#end('interrupted');
    return true;
  }

  /** Stops the turn and stores what is still unstored: no timer of it is left. */
  settle(): void {
    this.stop();
    clearTimeout(this.#timer);
    this.#store();
  }

  #writeIn(ms: number): void {
    clearTimeout(this.#timer);
    this.#timer = setTimeout(() => this.#write(), ms);
  }

  #write(): void {
    const { text, charsPerSecond, pieceMs, error, headStart = 0 } = this.plan;
    this.#firstPieceAt ??= Date.now();
    // The piece is sized by the clock, so the rate holds when timers run late. A stall isn't made up in one piece.
    const perPiece = Math.max(1, Math.round((charsPerSecond * pieceMs) / 1000));
    const due =
      Math.round(((Date.now() - this.#firstPieceAt + pieceMs) * charsPerSecond) / 1000) + headStart - this.#written;
    const size = Math.min(due, Math.max(perPiece * 2, headStart - this.#written), this.#holdAfter - this.#written);
    if (size > 0 && this.#written < text.length) {
      const start = this.#written;
      this.#written = pieceEnd(text, start, size);
      this.#status = 'streaming';
      this.revision += 1;
      this.#setup.onGrow?.(text.slice(0, this.#written));
      for (const listener of this.listeners) listener.onPiece(text.slice(start, this.#written));
    }
    if (this.#written >= this.#holdAfter) return;
    if (this.#written >= text.length) this.#end(error === undefined ? 'completed' : 'error');
    else this.#writeIn(pieceMs);
  }

  #end(status: Outcome['status']): void {
    clearTimeout(this.#timer);
    this.endedAt = Date.now();
    this.#status = status === 'error' ? 'error' : 'completed';
    this.revision += 1;
    this.#unstored = {
      status,
      text: this.plan.text.slice(0, this.#written),
      firstPieceMs: (this.#firstPieceAt ?? this.endedAt) - this.#startedAt,
      durationMs: this.endedAt - this.#startedAt,
    };
    if (this.plan.storeAfterMs > 0 && status !== 'interrupted') {
      this.#timer = setTimeout(() => this.#store(), this.plan.storeAfterMs);
    } else {
      this.#store();
    }
    for (const listener of this.listeners) listener.onEnd();
  }

  #store(): void {
    if (this.#unstored) this.#setup.store(this.#unstored);
    this.#unstored = undefined;
  }
}
