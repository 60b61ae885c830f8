import { G, Path, type SvgProps } from 'react-native-svg';
import { artworkColors, fixedColors } from '@/theme/fixedColors';
import { Drawing } from './Drawing';

// The centre lines of the letters, so the name looks the same whatever fonts a device has.
const BRIM = [
  'M18 108V12H50a22.5 22.5 0 0 1 0 45H18H55a25.5 25.5 0 0 1 0 51Z',
  'M111 108V44M111 74a30 30 0 0 1 30-30h2',
  'M171 108V44M171 13v0.1',
  'M203 108V44M203 67a23 23 0 0 1 46 0V108M249 67a23 23 0 0 1 46 0V108',
].join('');
const ORA = [
  'M324 76a32 32 0 1 0 64 0a32 32 0 1 0-64 0',
  'M417 108V44M417 74a30 30 0 0 1 30-30h2',
  'M469 76a32 32 0 1 0 64 0a32 32 0 1 0-64 0M533 44V108',
].join('');

function Wordmark({ ink, accent, ...props }: SvgProps & { ink: string; accent: string }) {
  return (
    <Drawing viewBox="0 0 550 121" width="100%" height="100%" {...props}>
      <G fill="none" strokeWidth={18} strokeLinecap="round" strokeLinejoin="round">
        <Path d={BRIM} stroke={ink} />
        <Path d={ORA} stroke={accent} />
      </G>
    </Drawing>
  );
}

/** For dark backgrounds. */
export function SvgBrimoraWordmarkDark(props: SvgProps) {
  return <Wordmark ink={fixedColors.white} accent={artworkColors.wordmarkAccentOnDark} {...props} />;
}

/** For light backgrounds. */
export function SvgBrimoraWordmarkLight(props: SvgProps) {
  return <Wordmark ink={fixedColors.black} accent={artworkColors.wordmarkAccentOnLight} {...props} />;
}
