import type { CSSProperties } from 'react';
import { useTranslation } from '@/i18n/useTranslation';
import { radius } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { SHEET_HANDLE_SIZE } from './sheetGeometry';
import { dragArea, useSheetDrag, type SheetDrag } from './useSheetDrag.web';

type Props = SheetDrag & {
  /** Moves on to the next stop, for those who can't drag. None for a sheet with one height. */
  onStep?: () => void;
};

export function SheetHandle({ onStep, ...sheet }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { handlers, wasDragged } = useSheetDrag(sheet);

  const drag = { ...handlers, style: grip };
  const bar = <span style={{ ...SHEET_HANDLE_SIZE, borderRadius: radius.pill, background: colors.border }} />;
  if (!onStep) return <div {...drag}>{bar}</div>;
  return (
    <button
      {...drag}
      type="button"
      className="sheet-handle"
      data-repeats
      aria-label={t('common.ui.resizeSheet')}
      onClick={(event) => {
        const byKeyboard = event.detail === 0;
        if (byKeyboard || !wasDragged()) onStep();
      }}
    >
      {bar}
    </button>
  );
}

const grip: CSSProperties = {
  ...dragArea,
  // The handle is positioned so that it stacks above the sheet's background.
  position: 'relative',
  flex: 'none',
  height: 24,
  display: 'flex',
  alignItems: 'center',
  justifyContent: 'center',
  border: 0,
  background: 'none',
  cursor: 'grab',
};
