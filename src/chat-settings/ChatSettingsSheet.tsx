import { useRef } from 'react';
import type { PickedFileMetadata, UploadContext } from '@/core/chat-settings/uploadMetadata';
import { useTranslation } from '@/i18n/useTranslation';
import { logWarning } from '@/platform/log';
import { useTheme } from '@/theme/useAppTheme';
import { BottomSheetShell, type BottomSheetShellHandle } from '@/ui/sheets/BottomSheetShell';
import { ChatSettingsViews } from './chat/ChatSettingsViews';
import { useChatAttachments } from './chat/useChatAttachments';

/** Only `selectedModel` decides whether images can be read; no separate vision model is passed. */
type Props = UploadContext & {
  visible: boolean;
  /** The settings key: the conversation's id, or `CHAT_SETTINGS_DRAFT_KEY` for the new chat. */
  conversationId: string;
  /** Once for each pick. */
  onAttach: (files: PickedFileMetadata[]) => void;
  onClose: () => void;
};

const TALLEST_SNAP_INDEX = 1;

/** "Add to Chat": files for the next message, and the way to the chat's own settings. */
export function ChatSettingsSheet({ visible, conversationId, onClose, ...upload }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const sheet = useRef<BottomSheetShellHandle>(null);
  // Held here and not in the views: a refused permission closes the sheet, and is told at the next opening.
  const { error, openCamera, openPhotos, openFiles } = useChatAttachments(upload);

  const closeAfter = (pick: () => Promise<void>) => () =>
    void pick().then(onClose, (failure: unknown) => logWarning('ChatSettingsSheet', 'The picker failed', failure));

  return (
    <BottomSheetShell
      ref={sheet}
      visible={visible}
      onClose={onClose}
      sizing="snap"
      sheetBackgroundColor={colors.cardMuted}
      backdropAccessibilityLabel={t('common.chat.settings.closeBackdrop')}
    >
      <ChatSettingsViews
        settingsKey={conversationId}
        attachmentError={error}
        onOpenCamera={closeAfter(openCamera)}
        onOpenPhotos={closeAfter(openPhotos)}
        onOpenFiles={closeAfter(openFiles)}
        onSearchFocus={() => sheet.current?.snapToIndex(TALLEST_SNAP_INDEX)}
        onClose={onClose}
      />
    </BottomSheetShell>
  );
}
