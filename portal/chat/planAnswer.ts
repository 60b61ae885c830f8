import type { Faults } from '../control/Faults.ts';
import type { Pace } from '../Pace.ts';
import type { ModelReference } from '../seed/models.ts';
import type { DialogNode } from '../storage/dialogTree.ts';
import { pieceEnd } from '../values.ts';
import { composeAnswer, mentions } from './composeAnswer.ts';

export type ScriptedAnswer = {
  text: string;
  /** Default: the portal's pace. */
  charsPerSecond?: number;
  /** Waits after this many characters until `releaseAnswers`, so that a test can act in the middle of an answer. */
  holdAfter?: number;
  /** This many characters come at once, as the first piece. */
  headStart?: number;
  /** The turn ends with this error after the text. */
  error?: string;
  /** Storage holds the answer only this long after its stream has ended. */
  storeAfterMs?: number;
};

export type AnswerPlan = ScriptedAnswer & {
  charsPerSecond: number;
  pieceMs: number;
  firstPieceMs: number;
  /** Begins as soon as a stream is open, without waiting out `firstPieceMs`. */
  startsWhenHeard: boolean;
  storeAfterMs: number;
  /** The first stream closes half way. */
  closesEarly: boolean;
};

// A fast answer would be over before the app has opened its stream, so it waits for that, up to a second.
const TIMINGS = {
  natural: { charsPerSecond: 320, pieceMs: 40, firstPieceMs: 450, startsWhenHeard: false },
  fast: { charsPerSecond: 8000, pieceMs: 5, firstPieceMs: 1000, startsWhenHeard: true },
};
const SLOW_CHARS_PER_SECOND = 30;
const SCRIPTED_PIECE_MS = 20;
const LATE_STORE_MS = 3000;

type Situation = {
  question: DialogNode;
  model: ModelReference;
  mediaToolIds: readonly unknown[];
  pace: Pace;
  faults: Faults;
  script?: ScriptedAnswer;
};

export function planAnswer({ question, model, mediaToolIds, pace, faults, script }: Situation): AnswerPlan {
  const says = (word: string) => !script && mentions(question, word);
  const timing = TIMINGS[pace];
  const ownRate = script?.charsPerSecond ?? (says('slow') ? SLOW_CHARS_PER_SECOND : undefined);
  const plan: AnswerPlan = {
    ...timing,
    ...(script ?? { text: composeAnswer(question, model, mediaToolIds) }),
    charsPerSecond: ownRate ?? timing.charsPerSecond,
    pieceMs: ownRate === undefined ? timing.pieceMs : SCRIPTED_PIECE_MS,
    storeAfterMs: faults.take('answer-stored-late') ? LATE_STORE_MS : (script?.storeAfterMs ?? 0),
    closesEarly: says('close early'),
  };
  // Only the first answer fails on the word, so that a retry can be seen to work.
  if (faults.take('turn-error') || (says('error') && !question.response?.length)) {
    const half = plan.text.slice(0, pieceEnd(plan.text, 0, Math.ceil(plan.text.length / 2)));
    return { ...plan, text: half, error: 'The model stopped unexpectedly' };
  }
  return plan;
}
