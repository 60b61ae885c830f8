import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import type { CollectionRow } from '@/core/media/library/collections';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { LoadedView, type Loaded } from '@/ui/feedback/LoadedView';
import { IconPhoto, IconPlaylist } from '@/ui/icons';
import { ListRow } from '@/ui/list/ListRow';

type Props = {
  type: MediaRunType;
  query: Loaded<CollectionRow[]>;
  disabled?: boolean;
  trailing: (id: string) => ReactNode;
  onPress: (id: string) => void;
  rowStyle?: StyleProp<ViewStyle>;
};

/** The galleries, or the playlists of one media type. */
export function CollectionRows({ type, query, disabled, trailing, onPress, rowStyle }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const Icon = type === 'image' ? IconPhoto : IconPlaylist;
  const empty = t(
    type === 'image'
      ? 'common.mediaStudio.collections.emptyGalleries'
      : 'common.mediaStudio.collections.emptyPlaylists',
  );
  return (
    <LoadedView query={query} empty={empty} fallbackError={t('common.mediaStudio.errors.loadFailed')}>
      {(rows) =>
        rows.map(({ id, name, itemCount }) => (
          <View key={id} style={rowStyle}>
            <ListRow
              leading={<Icon size={20} color={colors.icon} />}
              title={name}
              titleLines={1}
              titleStyle={styles.name}
              detail={t('common.mediaStudio.collections.itemCount', { count: itemCount })}
              trailing={trailing(id)}
              disabled={disabled}
              onPress={() => onPress(id)}
            />
          </View>
        ))
      }
    </LoadedView>
  );
}

const styles = StyleSheet.create({ name: { fontWeight: '600' } });
