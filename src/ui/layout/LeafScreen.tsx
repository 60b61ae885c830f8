import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { SETTINGS_CONTENT_MAX_WIDTH } from './layoutRules';
import { LeafScreenHeader, type LeafScreenHeaderProps } from './LeafScreenHeader';
import { ScreenFrame } from './ScreenFrame';

type Props = LeafScreenHeaderProps & {
  /** False for content that scrolls by itself. */
  scroll?: boolean;
  maxContentWidth?: number | 'none';
  /** Over the content column's padding of 16 and gap of 12. */
  contentStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** The scaffold of a screen that is pushed on top of a section. */
export function LeafScreen({
  scroll = true,
  maxContentWidth = SETTINGS_CONTENT_MAX_WIDTH,
  contentStyle,
  children,
  ...header
}: Props) {
  return (
    <ScreenFrame
      header={<LeafScreenHeader {...header} />}
      scroll={scroll}
      showsScrollIndicator={false}
      maxContentWidth={maxContentWidth === 'none' ? undefined : maxContentWidth}
      contentStyle={contentStyle}
    >
      {children}
    </ScreenFrame>
  );
}
