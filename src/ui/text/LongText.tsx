import { useState } from 'react';
import { Platform, type LayoutChangeEvent } from 'react-native';
import { halveText } from '@/core/values/halveText';
import { AppText, type AppTextProps } from './AppText';
import { LONGEST_PAINTED_SIDE } from './typography';

export type LongTextProps = Omit<AppTextProps, 'children'> & { children: string };

/** An iPhone paints all of a text at once, with about 6 kB for a letter, and ends an app that takes too much memory. */
const MOST_PAINTED_LETTERS = 50_000;

function shorten(text: string): string {
  if (Platform.OS !== 'ios' || text.length <= MOST_PAINTED_LETTERS) return text;
  return `${text.slice(0, MOST_PAINTED_LETTERS - 1)}…`;
}

/** A text of any length. An iPhone would leave out one that is too high, so it is halved until all of it is painted. */
export function LongText({ children, ...props }: LongTextProps) {
  const text = shorten(children);
  const [tooHigh, setTooHigh] = useState<string>();

  function checkHeight({ nativeEvent }: LayoutChangeEvent) {
    if (nativeEvent.layout.height > LONGEST_PAINTED_SIDE) setTooHigh(text);
  }

  if (text !== tooHigh) {
    return (
      <AppText {...props} onLayout={Platform.OS === 'ios' ? checkHeight : undefined}>
        {text}
      </AppText>
    );
  }
  return halveText(text).map((half, index) => (
    <LongText key={index} {...props}>
      {half}
    </LongText>
  ));
}
