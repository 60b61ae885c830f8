/*
 * One tap does one thing.
 *
 * People tap twice: out of habit, because the phone is slow, because a hand shakes. By the second tap a dialog or another
 * screen may have come up under the finger, a row may have moved there, or the button may do something else. So the
 * second tap belongs to the first: whatever is under it doesn't take it.
 *
 * On a slow phone or portal those changes come later. So a control that has only just appeared or changed there takes
 * no tap either: the tap was meant for what was there before.
 *
 * Whoever goes on tapping presses nothing more until there is a pause. Otherwise "Generate" would be paid for again,
 * and a question answered unread. But a control that `stops` something takes such a tap, and after a way back, where
 * nothing is at stake, refused taps don't prolong the wait.
 *
 * The presses of screen readers and scripts always count. Those of keys are told apart in `keyPresses.web.ts`.
 */
import { readTap, type PressEvent, type Tap } from './readTap';

const SECOND_TAP_MS = 600;
/** How long after a tap has closed the drawer another tap may belong to it. */
const CLOSING_MS = 300;
/** How long somebody who sees nothing happen may go on tapping. */
const IMPATIENCE_MS = 3000;
/** A tap on a "Stop" that has been there for so long is on purpose. The third quick tap on "Send" comes sooner. */
const INSISTENCE_MS = 1000;
/** How far apart the two taps of a shaking hand may be, in points. Most neighbouring controls are further apart. */
const SAME_PLACE = 40;

/** `true`: it does the same at each press, as a switch or a step does. `'back'`: so do the back arrows of all screens. */
export type Repeats = boolean | 'back';

type Target = {
  /** Controls that repeat alike take every tap in a row. */
  repeats?: Repeats;
  /** It only ends what is running, so it also takes a tap that follows others without a pause. */
  stops?: boolean;
  /** When it appeared, got another name or ended its work, by `performance.now()`. */
  changedAt?: number;
};

type HandledTap = Tap & { event: unknown; handledAt: number; repeats: Repeats; isTaken: boolean };

let last: HandledTap | undefined;
let ignoredUntil = 0;

/** Call it when a control that isn't the kit's has closed something: its second tap would press what was under that. */
export function ignoreTapsBriefly(): void {
  ignoredUntil = performance.now() + CLOSING_MS;
}

const hasChangedWithin = (ms: number, { changedAt = -Infinity }: Target) => performance.now() - changedAt < ms;

function isSecondTap(tap: Tap, first: HandledTap, target: Target): boolean {
  if (first.repeats && first.repeats === target.repeats) return false;
  const isSamePlace = tap.isDoubleClick ?? Math.hypot(tap.x - first.x, tap.y - first.y) <= SAME_PLACE;
  if (!isSamePlace) return false;
  const pause = tap.at - first.at;
  if (hasChangedWithin(SECOND_TAP_MS, target)) return pause < IMPATIENCE_MS;
  return pause < SECOND_TAP_MS && !(target.stops && !hasChangedWithin(INSISTENCE_MS, target));
}

/** Whether a control acts on a press. The kit's `Pressable` asks by itself; one press may be asked about repeatedly. */
export function takesPress(event: PressEvent, target: Target = {}): boolean {
  const tap = readTap(event);
  if (!tap) return true;
  const first = last;
  if (first && first.event === event.nativeEvent) return first.isTaken;
  if (tap.isDoubleClick === undefined && performance.now() < ignoredUntil) {
    ignoreTapsBriefly();
    return false;
  }
  const isTaken = !first || !isSecondTap(tap, first, target);
  if (!isTaken && first?.repeats === 'back') return false;
  last = { ...tap, event: event.nativeEvent, handledAt: performance.now(), repeats: target.repeats ?? false, isTaken };
  return isTaken;
}

/** The same for a system control that doesn't say where it was pressed. */
export const takesUnplacedPress = (target: Target) =>
  !last || !hasChangedWithin(SECOND_TAP_MS, target) || performance.now() - last.handledAt >= IMPATIENCE_MS;
