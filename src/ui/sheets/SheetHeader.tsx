import { useContext, useEffect, useRef, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { announcer } from '@/platform/announcer/announcer';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconButton } from '@/ui/buttons/IconButton';
import { AlertText } from '@/ui/feedback/AlertText';
import { IconChevronLeft, IconX, type IconComponent } from '@/ui/icons';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';
import { SheetGrip } from './SheetGrip';
import { SheetTitleContext } from './SheetTitleContext';

type Props = {
  /** "root" shows a close button; any other view of the sheet shows a back button. */
  mode: string;
  title: string;
  onClose?: () => void;
  onBack?: () => void;
  right?: ReactNode;
  closeAccessibilityLabel?: string;
};

type ButtonProps = { icon: IconComponent; accessibilityLabel: string; onPress?: () => void; repeats?: 'back' };

export function SheetHeaderButton(button: ButtonProps) {
  const { colors } = useTheme();
  return (
    <IconButton {...button} style={[styles.circle, { backgroundColor: colors.card, borderColor: colors.border }]} />
  );
}

/** The sheet's title between two slots of the same size. */
export function SheetHeaderRow({ title, left, right }: { title: string; left?: ReactNode; right?: ReactNode }) {
  const titleId = useContext(SheetTitleContext);
  return (
    <SheetGrip>
      <View style={styles.row}>
        <View style={styles.slot}>{left}</View>
        <AlertText id={titleId} variant="screenTitle" role="heading" numberOfLines={2} style={styles.title}>
          {title}
        </AlertText>
        <View style={[styles.slot, styles.rightSlot]}>{right}</View>
      </View>
    </SheetGrip>
  );
}

export function SheetHeader({ mode, title, onClose, onBack, right, closeAccessibilityLabel }: Props) {
  const { t } = useTranslation();
  const isGoingBack = useRef(false);
  useEffect(() => {
    // The focus stays on the button, where a browser's screen reader doesn't notice the new title.
    if (isGoingBack.current && announcer.readsLiveRegions) announcer.announce(title);
    isGoingBack.current = false;
  }, [title]);
  const button: ButtonProps =
    mode === 'root'
      ? { icon: IconX, accessibilityLabel: closeAccessibilityLabel ?? t('common.ui.closeSheet'), onPress: onClose }
      : {
          icon: IconChevronLeft,
          accessibilityLabel: t('common.mobileSettings.back'),
          onPress() {
            isGoingBack.current = true;
            onBack?.();
          },
          repeats: 'back',
        };
  return <SheetHeaderRow title={title} left={<SheetHeaderButton {...button} />} right={right} />;
}

const styles = StyleSheet.create({
  row: {
    minHeight: MIN_TOUCH_TARGET_SIZE + spacing.sm,
    flexDirection: 'row',
    alignItems: 'center',
    paddingBottom: spacing.sm,
    paddingHorizontal: spacing.lg,
  },
  slot: { minWidth: MIN_TOUCH_TARGET_SIZE },
  rightSlot: { alignItems: 'flex-end' },
  circle: { borderWidth: StyleSheet.hairlineWidth },
  title: { flex: 1, fontWeight: '600', textAlign: 'center' },
});
