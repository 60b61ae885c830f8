import { useEffect, useRef, type ComponentRef } from 'react';
import type { LayoutChangeEvent, ScrollView } from 'react-native';
import type { ComposerAttachment } from '@/core/uploads/types';

/** How much of its neighbour stays in view before a chip, to show that the row goes on there. */
const NEIGHBOUR = 24;

/** Scrolls the row of chips to a file that was added or has failed, and to the one that `showBlockingFile` finds. */
export function useChipScrolling(attachments: ComposerAttachment[]) {
  const row = useRef<ComponentRef<typeof ScrollView>>(null);
  const starts = useRef(new Map<string, number>());
  const statuses = useRef(new Map<string, string>());
  /** A chip that is new, or whose text has changed, is laid out after the render. */
  const awaited = useRef<string>(undefined);

  function show(id: string): void {
    const start = starts.current.get(id);
    if (start !== undefined) row.current?.scrollTo({ x: start - NEIGHBOUR, animated: true });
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
    row,
    onChipLayout: (id: string, { nativeEvent }: LayoutChangeEvent): void => {
      starts.current.set(id, nativeEvent.layout.x);
      if (awaited.current !== id) return;
      awaited.current = undefined;
      show(id);
    },
    showBlockingFile: (): void => {
      const blocking = attachments.filter(({ status }) => status !== 'ready');
      const subject = blocking.find(({ status }) => status === 'error') ?? blocking[0];
      if (subject) show(subject.id);
    },
  };
}
