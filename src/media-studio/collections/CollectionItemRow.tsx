import { router } from 'expo-router';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import type { CollectionChange, CollectionItem } from '@/core/media/library/collections';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { useTranslation } from '@/i18n/useTranslation';
import { itemRoute } from '@/media-studio/common/mediaRoutes';
import { useCardSurface } from '@/media-studio/common/useCardSurface';
import { MediaThumb } from '@/media-studio/gallery/MediaThumb';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconButton } from '@/ui/buttons/IconButton';
import { InlineError } from '@/ui/feedback/InlineError';
import { IconArrowDown, IconArrowUp, IconX } from '@/ui/icons';
import { ListRow } from '@/ui/list/ListRow';
import { useAction } from '@/ui/useAction';

type Props = CollectionItem & {
  type: MediaRunType;
  isFirst: boolean;
  isLast: boolean;
  /** Resolves when the change is on screen. It must be stable: a move then renders only the rows it changes. */
  onChange: (itemId: string, change: CollectionChange) => Promise<void>;
};

export const CollectionItemRow = memo(function CollectionItemRow(props: Props) {
  const { itemId, mediaId, title, thumbnail, type, isFirst, isLast, onChange } = props;
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { run, busy, busyWith, error } = useAction(
    (change: CollectionChange) => onChange(itemId, change),
    'common.mediaStudio.errors.generic',
    { whatFailed: 'common.frame.missed.collection' },
  );
  const button = (change: CollectionChange, isAtEnd = false) => ({
    iconSize: 16,
    loading: busyWith === change,
    disabled: isAtEnd || busy,
    onPress: () => run(change),
    // Only a button that has nowhere to go is dimmed: dimming all of them for each request would make the row flicker.
    style: isAtEnd ? styles.atEnd : styles.undimmed,
  });
  return (
    <View role="group" aria-label={title} style={useCardSurface()}>
      <View style={styles.row}>
        <ListRow
          leading={<MediaThumb type={type} uri={thumbnail} size={44} />}
          title={title}
          onPress={() => router.push(itemRoute({ id: mediaId, type }))}
          style={styles.item}
        />
        <IconButton
          {...button('up', isFirst)}
          icon={IconArrowUp}
          accessibilityLabel={t('common.mediaStudio.collections.moveUp')}
        />
        <IconButton
          {...button('down', isLast)}
          icon={IconArrowDown}
          accessibilityLabel={t('common.mediaStudio.collections.moveDown')}
        />
        <IconButton
          {...button('remove')}
          icon={IconX}
          color={colors.errorText}
          accessibilityLabel={t('common.mediaStudio.collections.remove')}
        />
      </View>
      <InlineError message={error} />
    </View>
  );
});

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs, paddingRight: spacing.sm },
  item: { flex: 1, paddingLeft: spacing.sm },
  atEnd: { opacity: 0.3 },
  undimmed: { opacity: 1 },
});
