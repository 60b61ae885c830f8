import { useEffect, useState } from 'react';

/**
 * Turns `visible` into presentations. One begins a frame after `visible` turned true, unless it was called off within
 * that frame, and ends with one `onClose` when the sheet has gone. A sheet that is wanted again while it is still on
 * screen, in its closing animation, comes back without `onClose`, which its owner would answer by closing the new one.
 */
export function useSheetPresentation(visible: boolean, onClose: () => void) {
  const [phase, setPhase] = useState<'closed' | 'shown' | 'leaving'>('closed');
  const [key, setKey] = useState(0);
  if (phase === 'shown' && !visible) setPhase('leaving');

  useEffect(() => {
    if (!visible) return undefined;
    const frame = requestAnimationFrame(() => setPhase((current) => (current === 'closed' ? 'shown' : current)));
    return () => cancelAnimationFrame(frame);
  }, [visible]);

  const onDismissed = () => {
    const wantedAgain = phase === 'leaving' && visible;
    setKey(key + 1);
    setPhase(wantedAgain ? 'shown' : 'closed');
    if (!wantedAgain) onClose();
  };

  return { key, presented: phase !== 'closed', leaving: phase === 'leaving', onDismissed };
}
