/*
 * Plays one turn to one event connection, bent by whatever faults are taken on the way. A snapshot
 * goes out first; a turn that has already ended then goes straight to its closing state. Otherwise
 * a listener passes pieces on until the turn ends or the connection closes.
 */
import type { Faults } from '../control/Faults.ts';
import type { EventStream } from '../http/EventStream.ts';
import type { Turn } from './Turn.ts';

const PIECES_BETWEEN_STATE_UPDATES = 100;

/** Tells one connection about a turn: the whole text so far, then each piece, then the end. */
export function streamTurn(turn: Turn, events: EventStream, faults: Faults): void {
  if (faults.take('stream-auth-error')) {
    events.send('snapshot', { ...turn.statusRecord(), status: 'thinking', currentText: '' });
    events.send('auth-error', { error: 'Session expired' });
    return events.close();
  }

  const isChunked = faults.take('stream-chunked');
  // The fault stands before `||`, so it is used up even when the plan already closes early.
  const closesHalfWay = faults.take('stream-closes-half-way') || turn.plan.closesEarly;
  // Cleared at once, so that the plan does not cut a later connection to the same turn.
  turn.plan.closesEarly = false;

  function onPiece(text: string) {
    if (isChunked) return;
    events.send('text-delta', { text, streamRevision: turn.revision });
    if (closesHalfWay && turn.progress >= 0.5) events.close();
    if (faults.take('stream-malformed')) events.sendText('state-update', '{"status": streaming}');
    if (turn.revision % PIECES_BETWEEN_STATE_UPDATES === 0) events.send('state-update', turn.statusRecord());
  }

  function onEnd() {
    if (isChunked) events.sendScrambled('state-update', turn.statusRecord(), { resend: true });
    else events.send('state-update', turn.statusRecord());
    events.close();
  }

  events.send('snapshot', turn.statusRecord());
  if (turn.endedAt !== undefined) return onEnd();
  if (!events.isOpen) return;
  const listener = { onPiece, onEnd };
  turn.listen(listener);
  events.onClose(() => turn.listeners.delete(listener));
}
