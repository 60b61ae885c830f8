import { StyleSheet, View } from 'react-native';
import { resolveTtsPillMode, type MessageAudioState } from '@/core/speech/resolveTtsPillMode';
import { useTranslation } from '@/i18n/useTranslation';
import { radius } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconPlayerPause, IconPlayerPlay, IconSettings, IconVolume } from '@/ui/icons';
import { ActionButton } from './ActionButton';

const TOGGLES = {
  volume: { icon: IconVolume, label: 'common.chat.messageActions.audio' },
  spinner: { icon: IconVolume, label: 'common.chat.messageActions.audio' },
  pause: { icon: IconPlayerPause, label: 'common.chat.messageActions.ttsStop' },
  play: { icon: IconPlayerPlay, label: 'common.chat.messageActions.ttsPlay' },
} as const;

type Props = { audioState?: MessageAudioState; onToggle: () => void; onOptions?: () => void };

/** "Listen", and while this answer is the one being spoken, a pill with play or pause and the options. */
export function SpeechControl({ audioState, onToggle, onOptions }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const mode = resolveTtsPillMode(audioState);
  const isPill = mode !== 'volume';
  const isWaiting = mode === 'spinner';

  return (
    <View style={isPill && [styles.pill, { backgroundColor: colors.card, borderColor: colors.border }]}>
      <ActionButton
        icon={TOGGLES[mode].icon}
        accessibilityLabel={t(TOGGLES[mode].label)}
        color={isPill ? colors.primary : colors.iconMuted}
        loading={isWaiting}
        onPress={() => onToggle()}
      />
      {isPill && onOptions && (
        <>
          <View style={[styles.divider, { backgroundColor: colors.border }]} />
          <ActionButton
            icon={IconSettings}
            accessibilityLabel={t('common.chat.messageActions.ttsOptionsTitle')}
            disabled={isWaiting}
            onPress={() => onOptions()}
          />
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
  },
  divider: { width: StyleSheet.hairlineWidth, height: 18 },
});
