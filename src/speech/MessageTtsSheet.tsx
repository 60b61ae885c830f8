import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { resolveTtsPillMode, type MessageAudioState } from '@/core/speech/resolveTtsPillMode';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { InlineError } from '@/ui/feedback/InlineError';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconDownload, IconPlayerPause, IconPlayerPlay, IconVolume } from '@/ui/icons';
import { ListRow } from '@/ui/list/ListRow';
import { BottomSheetShell } from '@/ui/sheets/BottomSheetShell';
import { SheetHeader } from '@/ui/sheets/SheetHeader';

type Props = {
  visible: boolean;
  audioState: MessageAudioState | undefined;
  hasCachedMp3: boolean;
  /** A failure of the host's, whose own notice line is under the sheet. */
  notice?: string | null;
  onClose: () => void;
  onTogglePlayback: () => void;
  onDownloadMp3: () => void;
};

const ICON_SIZE = 22;
const LISTEN_ROWS = {
  volume: { Icon: IconVolume, label: 'common.chat.messageActions.audio' },
  spinner: { Icon: undefined, label: 'common.chat.messageActions.audio' },
  pause: { Icon: IconPlayerPause, label: 'common.chat.messageActions.ttsStop' },
  play: { Icon: IconPlayerPlay, label: 'common.chat.messageActions.ttsPlay' },
} as const;

export function MessageTtsSheet(props: Props) {
  const { visible, audioState, hasCachedMp3, notice, onClose, onTogglePlayback, onDownloadMp3 } = props;
  const { t } = useTranslation();
  const { colors } = useTheme();
  const [error, setError] = useState<string>();
  if (!visible && error) setError(undefined);

  const mode = resolveTtsPillMode(audioState);
  const { Icon, label } = LISTEN_ROWS[mode];
  const title = t('common.chat.messageActions.ttsOptionsTitle');
  const hint = hasCachedMp3 ? undefined : t('common.chat.messageActions.ttsDownloadRequiresListen');

  function handleListen(): void {
    setError(undefined);
    onTogglePlayback();
  }

  function handleDownload(): void {
    setError(hint);
    if (hasCachedMp3) onDownloadMp3();
  }

  return (
    <BottomSheetShell
      visible={visible}
      onClose={onClose}
      accessibilityLabel={title}
      backdropAccessibilityLabel={t('common.chat.messageActions.ttsCloseBackdrop')}
    >
      <SheetHeader mode="root" title={title} closeAccessibilityLabel={t('common.ui.close')} onClose={onClose} />
      <View style={styles.rows}>
        <ListRow
          leading={Icon ? <Icon size={ICON_SIZE} color={colors.icon} /> : <Spinner />}
          title={t(label)}
          disabled={mode === 'spinner'}
          onPress={handleListen}
        />
        <ListRow
          leading={<IconDownload size={ICON_SIZE} color={colors.icon} />}
          title={t('common.chat.messageActions.ttsDownloadMp3')}
          detail={hint}
          disabled={mode === 'spinner'}
          onPress={handleDownload}
          style={!hasCachedMp3 && styles.unavailable}
        />
        <InlineError message={error ?? notice} />
      </View>
    </BottomSheetShell>
  );
}

const styles = StyleSheet.create({
  rows: { gap: spacing.xs, paddingHorizontal: spacing.lg, paddingBottom: spacing.lg },
  unavailable: { opacity: 0.55 },
});
