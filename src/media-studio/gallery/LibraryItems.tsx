import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { libraryItemCaption, libraryItemTitle } from '@/core/media/library/itemTexts';
import { libraryThumbPath, type MediaLibraryItem } from '@/core/media/library/libraryItems';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { itemRoute } from '@/media-studio/common/mediaRoutes';
import { useCardSurface } from '@/media-studio/common/useCardSurface';
import { spacing } from '@/theme/scales';
import { ListRow } from '@/ui/list/ListRow';
import { LibraryGrid } from './LibraryGrid';
import { MediaThumb } from './MediaThumb';

const openItem = (item: MediaLibraryItem) => router.push(itemRoute(item));

/** Images as a grid, tracks and videos as rows. A press opens the item. */
export function LibraryItems({ type, items }: { type: MediaRunType; items: MediaLibraryItem[] }) {
  if (type === 'image') return <LibraryGrid items={items} onPressItem={openItem} />;
  return (
    <View style={styles.rows}>
      {items.map((item) => (
        <LibraryRow key={`${item.type}-${item.id}`} item={item} onPress={() => openItem(item)} />
      ))}
    </View>
  );
}

function LibraryRow({ item, onPress }: { item: MediaLibraryItem; onPress: () => void }) {
  return (
    <View style={useCardSurface()}>
      <ListRow
        leading={<MediaThumb type={item.type} uri={libraryThumbPath(item)} size={48} />}
        title={libraryItemTitle(item)}
        titleLines={1}
        titleStyle={styles.title}
        detail={libraryItemCaption(item)}
        detailLines={1}
        onPress={onPress}
      />
    </View>
  );
}

const styles = StyleSheet.create({ rows: { gap: spacing.sm }, title: { fontWeight: '600' } });
