import { useId } from 'react';
import { Defs, LinearGradient, Path, Stop, type SvgProps } from 'react-native-svg';
import { artworkColors } from '@/theme/fixedColors';
import { Drawing } from './Drawing';

// A speech bubble filled to the brim, with a spark above the wave. Drawn for a box of 427 by 341.
const OUTLINE_WIDTH = 427;
const OUTLINE = [
  'M164 4H263C345 4 405 58 411 134C392 170 356 188 316 188C240 188 206 134 124 134C80 134 42 150 16 176V152C16 66 78 4 164 4Z',
  'M22 202C46 174 82 156 124 156C200 156 234 210 316 210C354 210 386 198 409 177C398 250 340 300 263 300H164C140 324 104 337 62 337C55 337 52 330 57 325C70 312 78 294 78 275C51 258 31 232 22 202Z',
  'M302 44C297 80 286 91 250 96C286 101 297 112 302 148C307 112 318 101 354 96C318 91 307 80 302 44Z',
].join('');

type LogoProps = SvgProps & { box: readonly [width: number, height: number]; stops: readonly string[] };

function Logo({ box: [width, height], stops, ...props }: LogoProps) {
  // Each logo has its own id: a browser doesn't paint a gradient that is defined on a hidden screen.
  const gradientId = `logo-${useId().replace(/\W/g, '')}`;
  return (
    <Drawing viewBox={`0 0 ${width} ${height}`} width={width} height={height} {...props}>
      <Defs>
        <LinearGradient id={gradientId} x1="0" y1="0" x2="1" y2="1">
          {stops.map((color, index) => (
            <Stop key={color} offset={index / (stops.length - 1)} stopColor={color} />
          ))}
        </LinearGradient>
      </Defs>
      <Path d={OUTLINE} transform={`scale(${width / OUTLINE_WIDTH})`} fillRule="evenodd" fill={`url(#${gradientId})`} />
    </Drawing>
  );
}

/** For dark backgrounds. */
export function SvgBrimoraLogoDark(props: SvgProps) {
  return <Logo box={[427, 341]} stops={artworkColors.logoOnDark} {...props} />;
}

/** For light backgrounds. */
export function SvgBrimoraLogoLight(props: SvgProps) {
  return <Logo box={[206, 165]} stops={artworkColors.logoOnLight} {...props} />;
}
