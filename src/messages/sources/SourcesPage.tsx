import type { ReactNode } from 'react';
import { useTranslation } from '@/i18n/useTranslation';
import { MessageSheetBody } from '@/messages/MessageSheetBody';
import { SheetHeader } from '@/ui/sheets/SheetHeader';

type Props = {
  /** Every page starts scrolled to its top. */
  id: string;
  title: string;
  /** The first page has none, and shows the close button. */
  onBack?: () => void;
  onClose: () => void;
  children: ReactNode;
};

/** One page of a web tool's sheet: a list of sources, or the detail of one. */
export function SourcesPage({ id, children, ...header }: Props) {
  const { t } = useTranslation();
  return (
    <>
      <SheetHeader
        {...header}
        mode={header.onBack ? 'sub' : 'root'}
        closeAccessibilityLabel={t('common.chat.toolOutput.close')}
      />
      <MessageSheetBody key={id}>{children}</MessageSheetBody>
    </>
  );
}
