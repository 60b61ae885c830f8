import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Conversation } from '@/core/conversations/types';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { InlineError } from '@/ui/feedback/InlineError';
import { ScrollFade } from '@/ui/layout/ScrollFade';
import { SheetScrollView, type SheetScrollViewHandle } from '@/ui/sheets/sheetContent';
import { sheetScrollContentPadding } from '@/ui/sheets/sheetGeometry';
import { AppText } from '@/ui/text/AppText';
import { ShareForm } from './ShareForm';
import { ShareResult } from './ShareResult';
import { useShareLink } from './useShareLink';

export function ShareSheetBody({ conversation: { id, title } }: { conversation: Conversation }) {
  const { colors } = useTheme();
  const insets = useSafeAreaInsets();
  const scrollView = useRef<SheetScrollViewHandle>(null);
  const { link, error, busy, handleGenerate } = useShareLink(id);

  const keepButtonsAboveKeyboard = () =>
    requestAnimationFrame(() => scrollView.current?.scrollToEnd({ animated: true }));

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
      <ScrollFade />
      <SheetScrollView
        ref={scrollView}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={[styles.content, sheetScrollContentPadding(insets.bottom)]}
      >
        {link ? (
          <ShareResult link={link} />
        ) : (
          <ShareForm busy={busy} onSubmit={handleGenerate} onPasswordFocus={keepButtonsAboveKeyboard} />
        )}
      </SheetScrollView>
    </>
  );
}

const styles = StyleSheet.create({
  top: { gap: spacing.sm, paddingHorizontal: spacing.lg, paddingBottom: spacing.xs },
  title: { textAlign: 'center' },
  content: { gap: spacing.sm, paddingHorizontal: spacing.lg, paddingTop: spacing.xs },
});
