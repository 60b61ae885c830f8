import { StyleSheet, View } from 'react-native';
import { spacing } from '@/theme/scales';
import { BrimoraLogo } from '@/ui/artwork/BrimoraBrand';
import { Screen } from '@/ui/layout/Screen';
import { useIsExtraWideLayout } from '@/ui/layout/useLayoutMode';
import { ArtworkSection } from './sections/ArtworkSection';
import { ButtonSection } from './sections/ButtonSection';
import { FeedbackSection } from './sections/FeedbackSection';
import { FieldSection } from './sections/FieldSection';
import { ListSection } from './sections/ListSection';
import { MenuSection } from './sections/MenuSection';
import { SettingsSection } from './sections/SettingsSection';
import { SheetSection } from './sections/SheetSection';
import { TextSection } from './sections/TextSection';

/** The whole kit on one page. Each section is also an example of how its components are used. */
export function KitPage() {
  const sideBySide = useIsExtraWideLayout();
  const column = [styles.column, sideBySide && styles.share];
  return (
    <Screen
      title="The kit"
      subtitle="What every screen is made of. It follows the browser's text size."
      leading={<BrimoraLogo width={52} height={42} />}
      maxContentWidth={sideBySide ? 1280 : 640}
    >
      <View testID="kit" style={[styles.columns, sideBySide && styles.row]}>
        <View style={column}>
          <ArtworkSection />
          <TextSection />
          <ButtonSection />
        </View>
        <View style={column}>
          <FieldSection />
          <SheetSection />
          <MenuSection />
          <FeedbackSection />
        </View>
        <View style={column}>
          <SettingsSection />
          <ListSection />
        </View>
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  columns: { gap: spacing.xl },
  row: { flexDirection: 'row' },
  column: { gap: spacing.md },
  share: { flex: 1 },
});
