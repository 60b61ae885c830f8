import { View } from 'react-native';
import { useTheme } from '@/theme/useAppTheme';
import { SvgBrimoraLogoDark, SvgBrimoraLogoLight } from './brimoraLogo';
import { SvgBrimoraWordmarkDark, SvgBrimoraWordmarkLight } from './brimoraWordmark';

const PRODUCT_NAME = 'Brimora';

type ArtworkSize = { width: number; height: number };

/** The logo that suits the current appearance. */
export function BrimoraLogo(size: ArtworkSize) {
  const Logo = useTheme().isDark ? SvgBrimoraLogoDark : SvgBrimoraLogoLight;
  return <Logo {...size} accessibilityLabel={PRODUCT_NAME} />;
}

/** The wordmark that suits the current appearance. */
export function BrimoraWordmark(size: ArtworkSize) {
  const Wordmark = useTheme().isDark ? SvgBrimoraWordmarkDark : SvgBrimoraWordmarkLight;
  return <Wordmark {...size} accessibilityLabel={PRODUCT_NAME} />;
}

/** The logo above the wordmark, in the sizes of the sign-in layout. */
export function BrimoraBrand({ showWordmark = true }: { showWordmark?: boolean }) {
  const { authEntry } = useTheme().colors;
  return (
    <View style={{ alignItems: 'center', gap: authEntry.brandGap }}>
      <BrimoraLogo width={authEntry.logoWidth} height={authEntry.logoHeight} />
      {showWordmark && <BrimoraWordmark width={authEntry.wordmarkWidth} height={authEntry.wordmarkHeight} />}
    </View>
  );
}
