import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { TextField } from '@/ui/inputs/TextField';
import { BottomSheetShell, type BottomSheetShellHandle } from '@/ui/sheets/BottomSheetShell';
import { SheetScrollView } from '@/ui/sheets/sheetContent';
import { sheetScrollContentPadding } from '@/ui/sheets/sheetGeometry';
import { SheetHeader } from '@/ui/sheets/SheetHeader';
import { AppText } from '@/ui/text/AppText';
import { Row, Section } from './Section';

const FOLDERS = Array.from({ length: 40 }, (_, index) => `Folder ${index + 1}`);

export function SheetSection() {
  const { colors } = useTheme();
  const [renaming, setRenaming] = useState(false);
  const [choosing, setChoosing] = useState(false);
  const [closings, setClosings] = useState(0);
  const stopRenaming = () => setRenaming(false);

  return (
    <Section title="BottomSheetShell, SheetHeader">
      <Row>
        <PrimaryButton variant="secondary" onPress={() => setRenaming(true)}>
          Auto sheet
        </PrimaryButton>
        <PrimaryButton variant="secondary" onPress={() => setChoosing(true)}>
          Snap sheet
        </PrimaryButton>
      </Row>
      <AppText variant="caption" color={colors.textMuted}>
        Calls of the auto sheet's onClose: {closings}
      </AppText>

      <BottomSheetShell
        visible={renaming}
        onClose={() => {
          stopRenaming();
          setClosings(closings + 1);
        }}
      >
        <SheetHeader mode="root" title="Rename chat" closeAccessibilityLabel="Close" onClose={stopRenaming} />
        <View style={styles.content}>
          <TextField label="Title" defaultValue="Trip to Lisbon" autoFocus />
          <PrimaryButton variant="secondary" onPress={() => setChoosing(true)}>
            Choose a folder
          </PrimaryButton>
          <PrimaryButton onPress={stopRenaming}>Save</PrimaryButton>
        </View>
      </BottomSheetShell>
      <FolderSheet visible={choosing} onClose={() => setChoosing(false)} />
    </Section>
  );
}

function FolderSheet({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const sheet = useRef<BottomSheetShellHandle>(null);
  const insets = useSafeAreaInsets();
  return (
    <BottomSheetShell ref={sheet} sizing="snap" visible={visible} onClose={onClose}>
      <SheetHeader mode="sub" title="Move to folder" onBack={onClose} />
      <SheetScrollView contentContainerStyle={[styles.content, sheetScrollContentPadding(insets.bottom)]}>
        <TextField shape="pill" placeholder="Find a folder" onFocus={() => sheet.current?.snapToIndex(1)} />
        {FOLDERS.map((folder) => (
          <PrimaryButton key={folder} variant="ghost" onPress={onClose}>
            {folder}
          </PrimaryButton>
        ))}
      </SheetScrollView>
    </BottomSheetShell>
  );
}

const styles = StyleSheet.create({
  content: { gap: spacing.md, paddingHorizontal: spacing.lg, paddingTop: spacing.xs },
});
