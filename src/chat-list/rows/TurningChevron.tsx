import { useEffect, useState } from 'react';
import { Animated, Platform } from 'react-native';
import { useTheme } from '@/theme/useAppTheme';
import { IconChevronRight } from '@/ui/icons';
import { ROW_ICON_SIZE } from './rowStyles';

const TURN_MS = 180;

export function TurningChevron({ expanded }: { expanded: boolean }) {
  const { colors } = useTheme();
  const [turn] = useState(() => new Animated.Value(Number(expanded)));
  const [firstExpanded] = useState(expanded);
  const [hasTurned, setHasTurned] = useState(false);
  if (expanded !== firstExpanded && !hasTurned) setHasTurned(true);

  useEffect(() => {
    // Rows mount all the time while the list scrolls, and must not start an animation each.
    if (!hasTurned) return;
    Animated.timing(turn, {
      toValue: Number(expanded),
      duration: TURN_MS,
      useNativeDriver: Platform.OS !== 'web',
    }).start();
  }, [turn, expanded, hasTurned]);

  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '90deg'] });
  return (
    <Animated.View style={{ transform: [{ rotate }] }}>
      <IconChevronRight size={ROW_ICON_SIZE} color={colors.iconMuted} />
    </Animated.View>
  );
}
