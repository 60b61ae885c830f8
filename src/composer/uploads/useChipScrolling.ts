import { useEffect, useRef, type ComponentRef } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent, ScrollView } from 'react-native';
import type { ComposerAttachment } from '@/core/uploads/types';
import { offsetToShow } from './offsetToShow';

/** Scrolls the row of chips to a file that was added or has failed, and to the one that `showBlockingFile` finds. */
export function useChipScrolling(attachments: ComposerAttachment[]) {
  const row = useRef<ComponentRef<typeof ScrollView>>(null);
  const view = useRef({ x: 0, width: 0 });
  const chips = useRef(new Map<string, { x: number; width: number }>());
  const statuses = useRef(new Map<string, string>());
  /** A chip that is new, or whose text has changed, is laid out after the render. */
  const awaited = useRef<string>(undefined);

  function show(id: string): void {
    const chip = chips.current.get(id);
    // The chips may be laid out before the row is.
    const x = chip && view.current.width > 0 ? offsetToShow(chip, view.current) : undefined;
    if (x !== undefined) row.current?.scrollTo({ x, animated: true });
  }

  useEffect(() => {
    const changed = attachments.filter(({ id, status }) => status !== 'ready' && statuses.current.get(id) !== status);
    statuses.current = new Map(attachments.map(({ id, status }) => [id, status]));
    const subject = changed.find(({ status }) => status === 'error') ?? changed.at(-1);
    if (!subject) return;
    awaited.current = subject.id;
    show(subject.id);
  }, [attachments]);

  return {
    rowProps: {
      ref: row,
      scrollEventThrottle: 16,
      onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
        view.current.x = nativeEvent.contentOffset.x;
      },
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => {
        view.current.width = nativeEvent.layout.width;
        if (awaited.current) show(awaited.current);
      },
    },
    onChipLayout: (id: string, { nativeEvent }: LayoutChangeEvent): void => {
      chips.current.set(id, nativeEvent.layout);
      if (awaited.current !== id) return;
      show(id);
      if (view.current.width > 0) awaited.current = undefined;
    },
    showBlockingFile: (): void => {
      const blocking = attachments.filter(({ status }) => status !== 'ready');
      const subject = blocking.find(({ status }) => status === 'error') ?? blocking[0];
      if (subject) show(subject.id);
    },
  };
}
