import { closeSheet, useScreenState } from '@/chat/state/screenState';
import { spacing } from '@/theme/scales';
import { LoadedView } from '@/ui/feedback/LoadedView';
import { BottomSheetShell } from '@/ui/sheets/BottomSheetShell';
import type { ChatParts, OpenChat } from './useOpenChat';

const ROOM = 120;

/** Stands in for whichever sheet is open until the sheets have been loaded. */
export function LoadingSheet({ chat, parts }: { chat: OpenChat; parts: ChatParts }) {
  const sheet = useScreenState((state) => state.sheet);
  const preview = chat.sendFlow?.preview;

  function handleClose(): void {
    if (sheet) closeSheet(sheet);
    preview?.answer(false);
  }

  return (
    <BottomSheetShell visible={sheet !== null || preview !== undefined} onClose={handleClose}>
      <LoadedView query={parts} room={ROOM} errorStyle={{ margin: spacing.lg }}>
        {() => null}
      </LoadedView>
    </BottomSheetShell>
  );
}
