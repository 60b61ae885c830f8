import { useNavigation } from 'expo-router';
import { DrawerActions } from 'expo-router/react-navigation';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { IconMenu2 } from '@/ui/icons';
import { useIsWideLayout } from '@/ui/layout/useLayoutMode';
import { HeaderCircleButton } from './HeaderCircleButton';

/** For the leading slot of a section's header. Renders nothing where the sidebar is always in view. */
export function DrawerToggleButton() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const navigation = useNavigation();
  if (useIsWideLayout()) return null;
  return (
    <HeaderCircleButton
      accessibilityLabel={t('common.frame.openNavigation')}
      onPress={() => navigation.dispatch(DrawerActions.openDrawer())}
    >
      <IconMenu2 size={22} color={colors.text} />
    </HeaderCircleButton>
  );
}
