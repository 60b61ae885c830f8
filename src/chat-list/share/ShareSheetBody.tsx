import { StyleSheet, View } from 'react-native';
import type { Conversation } from '@/core/conversations/types';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { InlineError } from '@/ui/feedback/InlineError';
import { SheetBody } from '@/ui/sheets/SheetBody';
import { AppText } from '@/ui/text/AppText';
import { ShareForm } from './ShareForm';
import { ShareResult } from './ShareResult';
import { useShareLink } from './useShareLink';

export function ShareSheetBody({ conversation: { id, title } }: { conversation: Conversation }) {
  const { colors } = useTheme();
  const { link, error, busy, handleGenerate } = useShareLink(id);

  return (
    <>
      <View style={styles.top}>
        {title ? (
          <AppText variant="caption" numberOfLines={2} color={colors.textMuted} style={styles.title}>
            {title}
          </AppText>
        ) : null}
        <InlineError message={error} />
      </View>
      <SheetBody showsScrollIndicator contentContainerStyle={styles.content}>
        {link ? <ShareResult link={link} /> : <ShareForm busy={busy} onSubmit={handleGenerate} />}
      </SheetBody>
    </>
  );
}

const styles = StyleSheet.create({
  top: { gap: spacing.sm, paddingHorizontal: spacing.lg, paddingBottom: spacing.xs },
  title: { textAlign: 'center' },
  content: { gap: spacing.sm },
});
