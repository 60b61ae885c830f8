import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { SOCIAL_GAP, SOCIAL_SIZE } from '@/auth/screens/layout/authEntryLayout';
import { SOCIAL_PROVIDER_LABELS, SOCIAL_PROVIDER_ORDER, type SocialProviderId } from '@/core/auth/socialProviders';
import { useTranslation } from '@/i18n/useTranslation';
import { authFontSizes, socialGlyphColors } from '@/theme/authEntryDetails';
import { radius } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import {
  IconBrandAppleFilled,
  IconBrandFacebookFilled,
  IconBrandGoogleFilled,
  IconBrandLinkedinFilled,
  IconBrandWindowsFilled,
} from '@/ui/icons';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';
import type { SocialAuthButtons } from './useSocialAuthButtons';

const X_GLYPH = '𝕏';
const BRAND_ICONS = {
  apple: IconBrandAppleFilled,
  linkedin: IconBrandLinkedinFilled,
  facebook: IconBrandFacebookFilled,
  microsoft: IconBrandWindowsFilled,
  google: IconBrandGoogleFilled,
};

export function AuthEntrySocialGrid({ social }: { social: SocialAuthButtons }) {
  const { t } = useTranslation();
  const { colors, isDark } = useTheme();
  const ae = colors.authEntry;
  const { providers, signingIn } = social;
  const offersAll = providers.length === SOCIAL_PROVIDER_ORDER.length;

  return (
    <View style={[styles.grid, { justifyContent: offersAll ? 'space-between' : 'center' }]}>
      {providers.map((id) => {
        const isBusy = id === signingIn.busyWith;
        return (
          <Pressable
            key={id}
            role="button"
            aria-label={t('common.mobileAuth.social.continueWithProvider', { provider: SOCIAL_PROVIDER_LABELS[id] })}
            aria-busy={isBusy}
            disabled={signingIn.busy}
            onPress={() => signingIn.run(id)}
            style={({ pressed }) => [
              styles.circle,
              { backgroundColor: ae.socialCircleBackground },
              isDark && [styles.outline, { borderColor: colors.border }],
              (pressed || (signingIn.busy && !isBusy)) && styles.dimmed,
            ]}
          >
            {isBusy ? <ActivityIndicator aria-hidden color={ae.socialCircleText} /> : <ProviderGlyph id={id} />}
          </Pressable>
        );
      })}
    </View>
  );
}

function ProviderGlyph({ id }: { id: SocialProviderId }) {
  if (id === 'x') {
    return (
      <AppText aria-hidden color={socialGlyphColors.x} style={styles.textGlyph}>
        {X_GLYPH}
      </AppText>
    );
  }
  const Icon = BRAND_ICONS[id];
  return <Icon size={22} color={socialGlyphColors[id]} />;
}

const styles = StyleSheet.create({
  grid: {
    width: '60%',
    // Keep three per row on a narrow phone too: the page's height is calculated for two rows.
    minWidth: 3 * SOCIAL_SIZE + 2 * SOCIAL_GAP,
    alignSelf: 'center',
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: SOCIAL_GAP,
  },
  circle: {
    width: SOCIAL_SIZE,
    height: SOCIAL_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
  },
  // In the dark the circles are nearly the page's colour.
  outline: { borderWidth: StyleSheet.hairlineWidth },
  dimmed: { opacity: 0.75 },
  textGlyph: { fontSize: authFontSizes.option, fontWeight: '800' },
});
