import { StyleSheet, View } from 'react-native';
import type { Conversation } from '@/core/conversations/types';
import { useTranslation } from '@/i18n/useTranslation';
import { useConversationNavigation } from '@/state/useConversationNavigation';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { InlineError } from '@/ui/feedback/InlineError';
import { LoadedView, type Loaded } from '@/ui/feedback/LoadedView';
import { Spinner } from '@/ui/feedback/Spinner';
import { useShownTogether } from '@/ui/feedback/useShownTogether';
import { Card } from '@/ui/layout/Card';
import { LargeHeading } from '@/ui/layout/Screen';
import { AppText } from '@/ui/text/AppText';
import { useAction } from '@/ui/useAction';

/** This view's texts are English in every language. */
const TEXTS = {
  untitled: 'Conversation',
  count: (count: number) => `${count} messages`,
  cardTitle: 'Conversation Recovery',
  cardBody: 'Reload saved messages, continue the chat, and inspect markdown output from this mobile detail route.',
  continueInChat: 'Continue in Chat',
};

export function ReadOnlyHeading({ id, query }: { id: string | undefined; query: Loaded<Conversation> }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { openConversation } = useConversationNavigation();
  const opening = useAction(openConversation, 'common.chatList.errors.generic', { mayFailUnseen: true });
  const conversation = query.data;
  const hasTitle = useShownTogether(true, conversation !== undefined || Boolean(query.error));

  // A long title and the count would push the button down.
  if (!hasTitle) return <Spinner fill />;
  return (
    <View style={styles.heading}>
      <LargeHeading
        title={conversation?.title || TEXTS.untitled}
        subtitle={conversation && TEXTS.count(conversation.messages.length)}
      />
      <Card>
        <AppText variant="title">{TEXTS.cardTitle}</AppText>
        <AppText color={colors.textMuted}>{TEXTS.cardBody}</AppText>
        <PrimaryButton loading={opening.busy} onPress={() => id && opening.run(id)}>
          {TEXTS.continueInChat}
        </PrimaryButton>
        <InlineError message={opening.error} />
      </Card>
      {id ? (
        <LoadedView query={query} fallbackError={t('common.chatList.errors.generic')}>
          {() => null}
        </LoadedView>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ heading: { gap: spacing.md, paddingVertical: spacing.lg } });
