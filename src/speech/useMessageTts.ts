import { useFocusEffect } from 'expo-router';
import { useEffect } from 'react';
import { stopListening } from './speechPlayback';
import { watchSpeech } from './watchSpeech';

/** The chat stays mounted under other screens, none of which could stop its speech. */
const stopOnLeaving = () => stopListening;

/** Ties the speech to the screen that offers it. Its state is in `speechPlayback`, so the screen doesn't render with it. */
export function useMessageTts(): void {
  useEffect(watchSpeech, []);
  useFocusEffect(stopOnLeaving);
}
