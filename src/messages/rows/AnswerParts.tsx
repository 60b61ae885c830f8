import { useContext } from 'react';
import { View } from 'react-native';
import type { MediaContentPart } from '@/core/message-list/mediaMarkers';
import { useTranslation } from '@/i18n/useTranslation';
import { ChatStatusRow } from '@/messages/ChatStatusRow';
import { InlineMediaCard } from '@/messages/inline-media/InlineMediaCard';
import { useTheme } from '@/theme/useAppTheme';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconInfoCircle } from '@/ui/icons';
import { Markdown } from '@/ui/markdown/Markdown';
import { RowSettingsContext } from './RowSettingsContext';

/** A screen reader takes a text as one element, unless that would put a link in it out of reach. */
const mayHoldLink = (text: string) => /\]\(|:\/\/|www\.|\w@\w/.test(text);

type Props = { parts: MediaContentPart[]; rowKey: string; isStreaming: boolean };

/** An answer's text, and between it the cards of its generated media, whose buttons a screen reader has to reach. */
export function AnswerParts({ parts, rowKey, isStreaming }: Props) {
  const { t } = useTranslation();
  return parts.map((part, position) =>
    part.type === 'media' ? (
      <InlineMediaCard
        key={`${part.runId}:${position}`}
        mediaType={part.mediaType}
        runId={part.runId}
        rowKey={rowKey}
      />
    ) : (
      <View
        key={position}
        accessible={!mayHoldLink(part.text)}
        accessibilityHint={t('common.chat.messages.fromAssistant')}
      >
        <Markdown text={part.text} isGrowing={isStreaming && position === parts.length - 1} />
      </View>
    ),
  );
}

/** Stands under an answer whose media call has no marker: either one is on its way, or nobody will run the call. */
export function UnansweredMediaCall() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return useContext(RowSettingsContext).isPreparingMedia ? (
    <ChatStatusRow leading={<Spinner />} label={t('common.chat.inlineMedia.preparing')} />
  ) : (
    <ChatStatusRow
      leading={<IconInfoCircle size={16} color={colors.iconMuted} />}
      label={t('common.chat.inlineMedia.notCreated')}
    />
  );
}
