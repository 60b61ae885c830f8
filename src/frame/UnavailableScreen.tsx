import { router, useRoute } from 'expo-router';
import { DrawerToggleButton } from '@/ui/buttons/DrawerToggleButton';
import { NAV_SECTIONS } from '@/core/navigation/navSections';
import { useTranslation } from '@/i18n/useTranslation';
import { goBackOr } from '@/state/goBackOr';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { IconClock } from '@/ui/icons';
import { LeafScreen } from '@/ui/layout/LeafScreen';
import { Screen } from '@/ui/layout/Screen';
import { ScreenNotice } from './navigation/ScreenNotice';
import { SETTINGS_STACK_SCREENS } from './navigation/settingsStackScreens';

/* What a route shows until its screen is built, in the three frames that a route can have. */

const goBack = () => goBackOr('/');

function UnavailableNotice({ backLabel, onBack }: { backLabel: string; onBack: () => void }) {
  const { t } = useTranslation();
  return (
    <ScreenNotice icon={IconClock} message={t('common.frame.unavailableTitle')}>
      <PrimaryButton variant="secondary" onPress={onBack}>
        {backLabel}
      </PrimaryButton>
    </ScreenNotice>
  );
}

/** For a section of the drawer. */
export function UnavailableSection() {
  const { t } = useTranslation();
  const { name } = useRoute();
  const labelKey = NAV_SECTIONS.find((section) => section.nativeRoute === name)?.labelKey;
  return (
    <Screen fixedHeader title={t(labelKey ?? name, { defaultValue: name })} leading={<DrawerToggleButton />}>
      <UnavailableNotice backLabel={t('common.frame.backToChat')} onBack={() => router.navigate('/(tabs)/chat')} />
    </Screen>
  );
}

/** For a route that draws its own header. */
export function UnavailableLeaf() {
  const { t } = useTranslation();
  const { name } = useRoute();
  const stackKey = SETTINGS_STACK_SCREENS.find((screen) => screen.name === name)?.stackKey;
  const otherTitle = name.startsWith('media/') ? t('common.mobileAuth.stack.media') : '';
  return (
    <LeafScreen title={stackKey ? t(`common.mobileSettings.stack.${stackKey}`) : otherTitle} onBack={goBack}>
      <UnavailableNotice backLabel={t('common.back')} onBack={goBack} />
    </LeafScreen>
  );
}

/** For a route under the stack's header, or without any. */
export function UnavailableScreen() {
  const { t } = useTranslation();
  return (
    <Screen>
      <UnavailableNotice backLabel={t('common.back')} onBack={goBack} />
    </Screen>
  );
}
