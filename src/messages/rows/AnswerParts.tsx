import { useContext } from 'react';
import { Platform, View } from 'react-native';
import type { TextDirection } from '@/core/markdown/textDirection';
import type { MediaContentPart } from '@/core/message-list/mediaMarkers';
import { useTranslation } from '@/i18n/useTranslation';
import { ChatStatusRow } from '@/messages/ChatStatusRow';
import { InlineMediaCard } from '@/messages/inline-media/InlineMediaCard';
import { useTheme } from '@/theme/useAppTheme';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconInfoCircle } from '@/ui/icons';
import { Markdown } from '@/ui/markdown/Markdown';
import { RowSettingsContext } from './RowSettingsContext';

/** A phone's screen reader steps through an answer of this length, and reads a shorter one as one element. */
const LONG_ANSWER = 500;

/** A phone's screen reader reaches no link inside an element that it reads as one. */
const mayHoldLink = (text: string) => /\]\(|:\/\/|www\.|\w@\w/.test(text);

type Props = {
  parts: MediaContentPart[];
  /** The direction of paragraphs whose first letter doesn't settle it, such as "React היא ספרייה". */
  direction?: TextDirection;
  rowKey: string;
  isUnfinished: boolean;
};

/** An answer's text, and between it the cards of its generated media, whose buttons a screen reader has to reach. */
export function AnswerParts({ parts, direction, rowKey, isUnfinished }: Props) {
  const { t } = useTranslation();
  const author = t('common.chat.messages.fromAssistant');
  const length = parts.reduce((sum, part) => sum + (part.type === 'text' ? part.text.length : 0), 0);

  return parts.map((part, position) => {
    if (part.type === 'media') {
      return <InlineMediaCard key={position} mediaType={part.mediaType} runId={part.runId} rowKey={rowKey} />;
    }
    const isOneElement = length < LONG_ANSWER && !mayHoldLink(part.text);
    return (
      // A phone would drop the view as soon as it isn't `accessible` any more, and mount the texts in it anew.
      <View key={position} accessible={isOneElement} accessibilityHint={author} collapsable={false}>
        <Markdown
          text={part.text}
          direction={direction}
          isGrowing={isUnfinished && position === parts.length - 1}
          spokenLead={isOneElement || Platform.OS === 'web' ? undefined : `${author}:`}
        />
      </View>
    );
  });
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
