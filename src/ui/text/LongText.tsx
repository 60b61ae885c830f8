import { useState } from 'react';
import { Platform, type LayoutChangeEvent } from 'react-native';
import { halveText } from '@/core/values/halveText';
import { AppText, type AppTextProps } from './AppText';
import { LONGEST_PAINTED_SIDE } from './typography';

type Props = Omit<AppTextProps, 'children'> & { children: string };

/** A text of any length. An iPhone would leave out one that is too high, so it is halved until all of it is painted. */
export function LongText(props: Props) {
  const { children: text } = props;
  const [tooHigh, setTooHigh] = useState<string>();

  function checkHeight({ nativeEvent }: LayoutChangeEvent) {
    if (nativeEvent.layout.height > LONGEST_PAINTED_SIDE) setTooHigh(text);
  }

  if (text !== tooHigh) return <AppText {...props} onLayout={Platform.OS === 'ios' ? checkHeight : undefined} />;
  return halveText(text).map((half, index) => (
    <LongText key={index} {...props}>
      {half}
    </LongText>
  ));
}
