import { StyleSheet, View } from 'react-native';
import { useAuth } from '@/auth/useAuth';
import { useTranslation } from '@/i18n/useTranslation';
import { fixedColors } from '@/theme/fixedColors';
import { useTheme } from '@/theme/useAppTheme';
import { BrimoraBrand } from '@/ui/artwork/BrimoraBrand';
import { HubCtaColumn } from './hub/HubCtaColumn';
import { LanguageSelector } from './hub/LanguageSelector';
import {
  COMPACT_SCROLL_PADDING_TOP,
  computeHubAuthEntryBrandLayout,
  CTA_MAX_WIDTH,
  MIN_BRAND_CTA_GAP,
} from './layout/authEntryLayout';
import { AuthEntryPage } from './layout/AuthEntryPage';
import { SignedOutOnly } from './layout/SignedOutOnly';
import { Tagline } from './layout/Tagline';
import { useAuthEntryWindow } from './layout/useAuthEntryWindow';

/** The first screen for a signed-out user: the three sign-in options, and why the last session ended. */
export function LoginHubScreen() {
  const { t } = useTranslation();
  const { isDark, colors } = useTheme();
  const { signedOutNotice } = useAuth();
  const { measures, ctaWidth, pageLayout } = useAuthEntryWindow();
  const { brandTop, useCompactLayout } = computeHubAuthEntryBrandLayout(measures);

  return (
    <SignedOutOnly>
      <AuthEntryPage
        {...pageLayout}
        trailing={<LanguageSelector langColor={isDark ? fixedColors.white : colors.text} />}
        contentStyle={useCompactLayout ? styles.compact : styles.fixed}
      >
        <View style={[styles.brand, !useCompactLayout && { marginTop: brandTop, marginBottom: 'auto' }]}>
          <BrimoraBrand />
          <Tagline>{`${t('common.mobileAuth.entry.taglineLine1')}\n${t('common.mobileAuth.entry.taglineLine2')}`}</Tagline>
        </View>
        <HubCtaColumn
          ctaWidth={ctaWidth}
          signedOutText={signedOutNotice && t(`common.mobileAuth.signedOut.${signedOutNotice}`)}
        />
        {/* This shrinks when a notice or large text needs the space. Otherwise the buttons would cover the tagline. */}
        {!useCompactLayout && <View style={[styles.gutter, { maxHeight: measures.ctaBottomGutter }]} />}
      </AuthEntryPage>
    </SignedOutOnly>
  );
}

const styles = StyleSheet.create({
  compact: { paddingTop: COMPACT_SCROLL_PADDING_TOP },
  fixed: { paddingBottom: 0 },
  brand: { width: '100%', maxWidth: CTA_MAX_WIDTH, paddingBottom: MIN_BRAND_CTA_GAP },
  gutter: { flexGrow: 1 },
});
