import { useRef, type ComponentRef, type RefObject } from 'react';
import type { ScrollView, View } from 'react-native';
import type { TextFieldHandle } from '@/ui/inputs/TextField';

const ROOM_ABOVE_FIELD = 96;

/**
 * Brings a field that takes the focus up, clear of the keyboard. `contentRef` is for the view around the form, which
 * moves to the top of the page as the keyboard comes.
 */
export function useFieldScrolling() {
  const scrollRef = useRef<ComponentRef<typeof ScrollView>>(null);
  const contentRef = useRef<ComponentRef<typeof View>>(null);
  const scrollTo = (top: number) => scrollRef.current?.scrollTo({ y: Math.max(0, top), animated: true });

  function reveal(field: RefObject<TextFieldHandle | null>) {
    // Measuring waits a frame, until the error message of the previous field has been laid out.
    requestAnimationFrame(() => {
      if (!contentRef.current) return;
      field.current?.measureLayout(contentRef.current, (_left, top) => scrollTo(top - ROOM_ABOVE_FIELD));
    });
  }

  return { scrollRef, contentRef, reveal };
}
