import { useRef, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { CHAT_HEADER_HEIGHT } from './ChatHeader';

/**
 * Says whether the header fits above the composer. In a low window the composer's text gives way first, down to one
 * line, and then the header. It compares what both need, since the text takes the header's room once that has gone.
 */
export function useHeaderRoom() {
  const [headerFits, setHeaderFits] = useState(true);
  const heights = useRef({ screen: Infinity, composer: 0 });

  function note(news: Partial<typeof heights.current>): void {
    Object.assign(heights.current, news);
    setHeaderFits(heights.current.screen - heights.current.composer >= CHAT_HEADER_HEIGHT);
  }
  return {
    headerFits,
    onScreenLayout: ({ nativeEvent }: LayoutChangeEvent) => note({ screen: nativeEvent.layout.height }),
    onLeastHeight: (composer: number) => note({ composer }),
  };
}
