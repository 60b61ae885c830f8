import Svg, { type SvgProps } from 'react-native-svg';

/** The frame of all artwork: an image to a screen reader when it has a label, else decoration. */
export function Drawing({ accessibilityLabel, ...props }: SvgProps) {
  const label = accessibilityLabel ?? props['aria-label'];
  return label ? <Svg role="img" aria-label={label} {...props} /> : <Svg aria-hidden {...props} />;
}
