import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { libraryItemTitle } from '@/core/media/library/itemTexts';
import { libraryThumbPath, type MediaLibraryItem } from '@/core/media/library/libraryItems';
import { opacity, radius, spacing } from '@/theme/scales';
import { resolveGridColumns } from '@/ui/layout/layoutRules';
import { useIsWideLayout } from '@/ui/layout/useLayoutMode';
import { Pressable } from '@/ui/press/Pressable';
import { MediaThumb } from './MediaThumb';

const GAP = spacing.sm;
const PAGE_MARGINS = 2 * spacing.lg;
const COMPACT_MAX_WIDTH = 700;
const GRID = { minTileSize: 140, gap: GAP, minColumns: 3, maxColumns: 6 };

type Props = { items: MediaLibraryItem[]; onPressItem: (item: MediaLibraryItem) => void; columns?: number };

export function LibraryGrid({ items, onPressItem, columns = 3 }: Props) {
  const window = useWindowDimensions();
  const isWide = useIsWideLayout();
  // A sidebar, a panel or a browser's scroll bar makes the grid narrower than the window suggests. Beside a panel the
  // tiles wait for the measured width, or they would change their places at once.
  const [width, setWidth] = useState(isWide ? 0 : window.width - PAGE_MARGINS);
  const { tileSize } = isWide
    ? resolveGridColumns(width, GRID)
    : resolveGridColumns(Math.min(width, COMPACT_MAX_WIDTH - PAGE_MARGINS), {
        ...GRID,
        minColumns: columns,
        maxColumns: columns,
      });

  return (
    // In a browser, a screen that is covered by another measures 0.
    <View style={styles.grid} onLayout={({ nativeEvent: { layout } }) => layout.width > 0 && setWidth(layout.width)}>
      {(width > 0 ? items : []).map((item) => (
        <Pressable
          key={`${item.type}-${item.id}`}
          role="button"
          aria-label={libraryItemTitle(item)}
          onPress={() => onPressItem(item)}
          style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
        >
          <MediaThumb type={item.type} uri={libraryThumbPath(item)} size={tileSize} />
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: GAP },
  tile: { borderRadius: radius.sm },
  pressed: { opacity: opacity.pressed },
});
