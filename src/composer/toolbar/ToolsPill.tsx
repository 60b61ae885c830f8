import { StyleSheet, View } from 'react-native';
import { resolveToolsPillState } from '@/core/tools/resolveToolsPillState';
import type { ToolAccess } from '@/core/tools/types';
import { useTranslation } from '@/i18n/useTranslation';
import { radius } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconButton } from '@/ui/buttons/IconButton';
import { IconTool } from '@/ui/icons';
import { circularControlStyle, CONTROL_SIZE } from './circularControl';

export function ToolsPill({ toolAccess, onPress }: { toolAccess: ToolAccess; onPress: () => void }) {
  const { t } = useTranslation();
  const theme = useTheme();
  const { colors } = theme;
  const state = resolveToolsPillState(toolAccess);
  const dotColor = { off: colors.textFaint, custom: colors.warning, auto: colors.primary }[state];

  return (
    <View>
      <IconButton
        icon={IconTool}
        size={CONTROL_SIZE}
        iconSize={16}
        color={state === 'off' ? colors.iconMuted : colors.icon}
        accessibilityLabel={t(`common.chat.tools.pillState.${state}`)}
        onPress={() => onPress()}
        style={[circularControlStyle(theme), styles.clearOfDot]}
      />
      <View style={[styles.dot, { backgroundColor: dotColor }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  clearOfDot: { paddingRight: 4, paddingBottom: 4 },
  dot: {
    position: 'absolute',
    right: 7,
    bottom: 7,
    width: 6,
    height: 6,
    borderRadius: radius.pill,
    pointerEvents: 'none',
  },
});
