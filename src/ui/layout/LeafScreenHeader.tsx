import { router } from 'expo-router';
import type { ReactNode } from 'react';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { HeaderCircleButton } from '@/ui/buttons/HeaderCircleButton';
import { IconChevronLeft } from '@/ui/icons';
import { ScreenHeader } from './ScreenHeader';

export type LeafScreenHeaderProps = {
  title: string;
  action?: ReactNode;
  /** Replaces going back in the history. */
  onBack?: () => void;
};

function goBack() {
  if (router.canGoBack()) router.back();
}

export function LeafScreenHeader({ title, action, onBack = goBack }: LeafScreenHeaderProps) {
  const { t } = useTranslation('common');
  const { colors } = useTheme();
  const back = (
    <HeaderCircleButton repeats="back" accessibilityLabel={t('common.mobileSettings.back')} onPress={onBack}>
      <IconChevronLeft size={22} color={colors.text} />
    </HeaderCircleButton>
  );
  return <ScreenHeader title={title} leading={back} action={action} />;
}
