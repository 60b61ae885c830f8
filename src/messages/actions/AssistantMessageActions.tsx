import { StyleSheet, View } from 'react-native';
import {
  buildAssistantActionLabels,
  findAssistantActionHandler,
  getAssistantActionKeys,
  handleAssistantAction,
  type AssistantActionHandlers,
  type AssistantActionKey,
  type CopyMode,
} from '@/core/message-list/assistantActions';
import type { ChatView } from '@/core/settings/types';
import type { MessageAudioState } from '@/core/speech/resolveTtsPillMode';
import { useTranslation } from '@/i18n/useTranslation';
import { IconCheck, IconCopy, IconDownload, IconFlag, IconInfoCircle, IconRefresh, IconShare } from '@/ui/icons';
import { ACTION_ICON_SIZE, ACTION_SIZE, ActionButton } from './ActionButton';
import { CopyMenuButton } from './CopyMenuButton';
import { SpeechControl } from './SpeechControl';
import { useCopyAnswer } from './useCopyAnswer';

const ICONS = {
  download: IconDownload,
  share: IconShare,
  flag: IconFlag,
  copy: IconCopy,
  regenerate: IconRefresh,
  info: IconInfoCircle,
};

type Props = AssistantActionHandlers & {
  chatView: ChatView;
  /** The markdown to copy. */
  content: string;
  showRegenerate?: boolean;
  showShare?: boolean;
  showDownload?: boolean;
  showAudio?: boolean;
  audioState?: MessageAudioState;
  onAudioToggle?: () => void;
  onAudioOptions?: () => void;
};

function useActionLabels(copiedAs: CopyMode | null) {
  const { t } = useTranslation();
  return buildAssistantActionLabels(copiedAs !== null, {
    download: t('common.chat.messageActions.download'),
    share: t('common.chat.messageActions.share'),
    flag: t('common.chat.messageActions.flag'),
    copy: t('common.chat.messageActions.copy'),
    copied: t(`common.chat.messageActions.${copiedAs === 'markdown' ? 'copiedMarkdown' : 'copiedPlain'}`),
    regenerate: t('common.chat.messageActions.regenerate'),
    audio: t('common.chat.messageActions.audio'),
    info: t('common.chat.messageActions.info'),
  });
}

/** The buttons under a finished answer. One without a callback is not rendered; copying needs none. */
export function AssistantMessageActions({ chatView, content, audioState, ...props }: Props) {
  const { copiedAs, copyPlain, copyMarkdown } = useCopyAnswer(content);
  const labels = useActionLabels(copiedAs);
  const handlers = { ...props, onCopy: props.onCopy ?? copyPlain };
  const keys = getAssistantActionKeys(chatView, {
    includeRegenerate: props.showRegenerate,
    includeShare: props.showShare,
    includeDownload: props.showDownload,
    includeAudio: props.showAudio,
  });

  function renderAction(key: AssistantActionKey) {
    if (key === 'audio') {
      const { onAudioToggle: onToggle, onAudioOptions: onOptions } = props;
      return onToggle && <SpeechControl key={key} audioState={audioState} onToggle={onToggle} onOptions={onOptions} />;
    }
    if (!findAssistantActionHandler(key, handlers)) return null;
    const icon = key === 'copy' && copiedAs ? IconCheck : ICONS[key];
    if (key === 'copy' && chatView === 'advanced') {
      return <CopyMenuButton key={key} icon={icon} label={labels.copy} onPlain={copyPlain} onMarkdown={copyMarkdown} />;
    }
    const onPress = () => handleAssistantAction(key, handlers);
    return <ActionButton key={key} icon={icon} accessibilityLabel={labels[key]} onPress={onPress} />;
  }

  return <View style={styles.row}>{keys.map(renderAction)}</View>;
}

const styles = StyleSheet.create({
  // The first glyph, not its button, lines up with the text.
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    marginStart: (ACTION_ICON_SIZE - ACTION_SIZE) / 2,
  },
});
