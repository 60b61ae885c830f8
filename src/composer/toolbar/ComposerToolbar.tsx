import { StyleSheet, View } from 'react-native';
import type { ComposerControls } from '@/composer/input/composerTypes';
import { useTranslation } from '@/i18n/useTranslation';
import { fixedColors } from '@/theme/fixedColors';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconButton } from '@/ui/buttons/IconButton';
import { IconArrowUp, IconPlayerStopFilled, IconPlus } from '@/ui/icons';
import { circularControlStyle, CONTROL_SIZE } from './circularControl';
import { ComposerModelPill } from './ComposerModelPill';
import { ToolsPill } from './ToolsPill';

/** With the gap above it. */
export const TOOLBAR_HEIGHT = spacing.md + CONTROL_SIZE;

type Props = ComposerControls & { canSend: boolean; onRightPress: () => void };

export function ComposerToolbar(props: Props) {
  const { canSend, isSending, isStreaming, toolAccess, onToolsPress, onSettingsPress, onRightPress } = props;
  const { t } = useTranslation();
  const theme = useTheme();
  const { colors } = theme;
  const isActive = isStreaming || canSend;
  // A send can take seconds to go out, and blocks this chat's button meanwhile.
  const isWaiting = isSending && !isStreaming;

  return (
    <View style={styles.row}>
      <IconButton
        icon={IconPlus}
        size={CONTROL_SIZE}
        accessibilityLabel={t('common.chat.composer.openChatSettings')}
        onPress={() => onSettingsPress()}
        style={circularControlStyle(theme)}
      />
      {toolAccess && onToolsPress && <ToolsPill toolAccess={toolAccess} onPress={onToolsPress} />}
      <ComposerModelPill {...props} />
      <IconButton
        icon={isStreaming ? IconPlayerStopFilled : IconArrowUp}
        size={CONTROL_SIZE}
        iconSize={isStreaming ? 16 : 20}
        color={isActive ? fixedColors.white : colors.iconMuted}
        accessibilityLabel={t(isStreaming ? 'common.chat.composer.stop' : 'common.chat.composer.send')}
        disabled={!isActive && !isWaiting}
        loading={isWaiting}
        stops={isStreaming}
        onPress={() => onRightPress()}
        style={[
          styles.right,
          isActive ? { backgroundColor: isStreaming ? colors.error : colors.primary } : circularControlStyle(theme),
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    marginTop: spacing.md,
    pointerEvents: 'box-none',
  },
  right: { marginLeft: 'auto' },
});
