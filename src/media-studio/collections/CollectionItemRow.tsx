import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import type { CollectionItem } from '@/core/media/library/collections';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { useTranslation } from '@/i18n/useTranslation';
import { itemRoute } from '@/media-studio/common/mediaRoutes';
import { useCardSurface } from '@/media-studio/common/useCardSurface';
import { MediaThumb } from '@/media-studio/gallery/MediaThumb';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconButton } from '@/ui/buttons/IconButton';
import { IconArrowDown, IconArrowUp, IconX } from '@/ui/icons';
import { ListRow } from '@/ui/list/ListRow';

type Props = {
  item: CollectionItem;
  type: MediaRunType;
  isFirst: boolean;
  isLast: boolean;
  busy: boolean;
  onMove: (step: -1 | 1) => void;
  onRemove: () => void;
};

export function CollectionItemRow({ item, type, isFirst, isLast, busy, onMove, onRemove }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  // Only a button that has nowhere to go is dimmed: dimming all of them for each request would make the list flicker.
  const button = (isAtEnd: boolean) => ({
    iconSize: 16,
    disabled: isAtEnd || busy,
    style: isAtEnd ? styles.atEnd : styles.undimmed,
  });
  return (
    <View role="group" aria-label={item.title} style={[styles.row, useCardSurface()]}>
      <ListRow
        leading={<MediaThumb type={type} uri={item.thumbnail} size={44} />}
        title={item.title}
        onPress={() => router.push(itemRoute({ id: item.mediaId, type }))}
        style={styles.item}
      />
      <IconButton
        {...button(isFirst)}
        icon={IconArrowUp}
        accessibilityLabel={t('common.mediaStudio.collections.moveUp')}
        onPress={() => onMove(-1)}
      />
      <IconButton
        {...button(isLast)}
        icon={IconArrowDown}
        accessibilityLabel={t('common.mediaStudio.collections.moveDown')}
        onPress={() => onMove(1)}
      />
      <IconButton
        {...button(false)}
        icon={IconX}
        color={colors.errorText}
        accessibilityLabel={t('common.mediaStudio.collections.remove')}
        onPress={onRemove}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs, paddingRight: spacing.sm },
  item: { flex: 1, paddingLeft: spacing.sm },
  atEnd: { opacity: 0.3 },
  undimmed: { opacity: 1 },
});
