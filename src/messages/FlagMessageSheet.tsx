import { useRef } from 'react';
import { useTranslation } from '@/i18n/useTranslation';
import { BottomSheetShell, type BottomSheetShellHandle } from '@/ui/sheets/BottomSheetShell';
import { SheetHeader } from '@/ui/sheets/SheetHeader';
import { ComplaintForm } from './complaint/ComplaintForm';
import type { MessageSheetProps } from './types';

const FULL_HEIGHT_SNAP_INDEX = 1;

/** Reports an answer. The form unmounts with the sheet, so each opening starts blank. */
export function FlagMessageSheet({ visible, message, onClose, ...place }: MessageSheetProps) {
  const { t } = useTranslation();
  const shell = useRef<BottomSheetShellHandle>(null);
  const cancelLabel = t('common.chat.flagMessage.cancel');

  return (
    <BottomSheetShell
      ref={shell}
      visible={visible}
      onClose={onClose}
      sizing="snap"
      backdropAccessibilityLabel={cancelLabel}
    >
      {message && (
        <>
          <SheetHeader
            mode="root"
            title={t('common.chat.flagMessage.title')}
            closeAccessibilityLabel={cancelLabel}
            onClose={onClose}
          />
          <ComplaintForm
            {...place}
            message={message}
            onDescriptionFocus={() => shell.current?.snapToIndex(FULL_HEIGHT_SNAP_INDEX)}
            onCancel={onClose}
            onFiled={onClose}
          />
        </>
      )}
    </BottomSheetShell>
  );
}
