import { useState } from 'react';
import { flushSync } from 'react-dom';
import { expect, test } from 'vitest';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { fakeTapClock, passUntil, tapAt } from '@/testing/tapClock';
import { ComposerToolbar } from './ComposerToolbar';

fakeTapClock();

const noop = () => undefined;

/** A toolbar whose composer is never empty, so that each press on "Send" would send something. */
function Turns({ answersAfter, onPress }: { answersAfter: number; onPress: (name: 'send' | 'stop') => void }) {
  const [stage, setStage] = useState<'idle' | 'sending' | 'streaming'>('idle');
  function handlePress(): void {
    onPress(stage === 'streaming' ? 'stop' : 'send');
    setStage(stage === 'streaming' ? 'idle' : 'sending');
    if (stage === 'idle') setTimeout(() => flushSync(() => setStage('streaming')), answersAfter);
  }
  return (
    <ComposerToolbar
      chatView="basic"
      canSend={stage === 'idle'}
      isSending={stage === 'sending'}
      isStreaming={stage === 'streaming'}
      onSettingsPress={noop}
      onModelPress={noop}
      onConversationSettingsPress={noop}
      onRightPress={handlePress}
    />
  );
}

const AT_ONCE = 50;
const LATE = 1500;
const every = (ms: number, count = 10) => Array.from({ length: count }, (_, index) => index * ms);

const finger = (index: number): Partial<PointerEvent> => ({ pointerType: 'touch', clientX: 100 + 25 * (index % 2) });
const mouse = (index: number): Partial<PointerEvent> => ({ pointerType: 'mouse', detail: index + 1 });

test.each<[string, typeof finger, number, number[], number?]>([
  ['a double tap', finger, AT_ONCE, [0, 150]],
  ['a slow double tap', finger, AT_ONCE, [0, 550]],
  ['a triple tap', finger, AT_ONCE, every(250, 3)],
  ['a slow triple tap', finger, AT_ONCE, every(450, 3)],
  ['an impatient tap that meets the answer', finger, LATE, [0, 1700]],
  ['a triple click that meets the answer', mouse, 700, every(400, 3)],
  ['a second tap after a look at the button', finger, AT_ONCE, [0, 700], 700],
  ['a tap every 0.2 s', finger, AT_ONCE, every(200), 1200],
  ['a tap every 0.3 s', finger, AT_ONCE, every(300), 1200],
  ['a tap every 0.35 s', finger, AT_ONCE, every(350), 1050],
  ['a tap every 0.4 s', finger, AT_ONCE, every(400), 1200],
  ['a tap every 0.59 s', finger, AT_ONCE, every(590), 1180],
  ['a tap every 0.35 s, and a late answer', finger, LATE, every(350), 2800],
  ['a click every 0.35 s', mouse, AT_ONCE, every(350), 1050],
])('%s sends once, and stops the answer only if it is meant', (_case, pointer, answersAfter, times, stoppedAt) => {
  const presses: string[] = [];
  let now = 0;
  renderWithProviders(<Turns answersAfter={answersAfter} onPress={(name) => presses.push(`${name} ${now}`)} />);
  times.forEach((at, index) => {
    now = at;
    tapAt(at, /Send message|Stop generation/, pointer(index));
  });
  passUntil(now + LATE);
  expect(presses).toEqual(stoppedAt ? ['send 0', `stop ${stoppedAt}`] : ['send 0']);
});
