import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { EmptyNotice } from '@/ui/feedback/EmptyNotice';
import { KeyboardScrollView } from '@/ui/keyboard/KeyboardScrollView';
import { EDITOR_CONTENT_MAX_WIDTH } from '@/ui/layout/layoutRules';
import { KnowledgebaseEntryEditor } from './KnowledgebaseEntryEditor';

export function EditorPane({ entryId }: { entryId: string | null }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.pane, { borderLeftColor: colors.border }]}>
      {entryId === null ? (
        <EmptyNotice>{t('common.mobileKnowledgebase.selectPrompt')}</EmptyNotice>
      ) : (
        // The key gives each note its own scroll position and undo history.
        <KeyboardScrollView
          key={entryId}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={{ paddingBottom: bottom }}
        >
          <View style={styles.column}>
            <KnowledgebaseEntryEditor entryId={entryId} />
          </View>
        </KeyboardScrollView>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  pane: { flex: 1, justifyContent: 'center', borderLeftWidth: StyleSheet.hairlineWidth },
  column: {
    width: '100%',
    maxWidth: EDITOR_CONTENT_MAX_WIDTH,
    alignSelf: 'center',
    gap: spacing.md,
    padding: spacing.lg,
    paddingTop: spacing.xs,
  },
});
