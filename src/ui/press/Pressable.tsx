import type { ComponentRef, ReactNode, Ref } from 'react';
import { Pressable as SystemPressable } from 'react-native';
import type { GestureResponderEvent, PressableProps as SystemProps, View } from 'react-native';
import { takesPress, type Repeats } from './doubleTapGuard';
import { HitSlopArea } from './HitSlopArea';
import { repeatsProps } from './keyPresses';
import { useChangeTime } from './useChangeTime';
import { useDisabledProps } from './useDisabledProps';

export type PressableProps = Omit<SystemProps, 'onFocus' | 'onBlur' | 'children'> & {
  children?: ReactNode;
  ref?: Ref<ComponentRef<typeof View>>;
  /** It does the same at each press (a step, a toggle, a way back), so it takes each tap of a quick series. */
  repeats?: Repeats;
  /** It only ends what is running, so it also takes a tap that follows others without a pause. */
  stops?: boolean;
};

/** Use it in place of React Native's, which takes every tap and loses a browser's focus when it is disabled. */
export function Pressable({ repeats = false, stops, disabled, onPress, children, ...props }: PressableProps) {
  const changedAt = useChangeTime(`${props['aria-busy']} ${props['aria-label']}`);
  const press = (event: GestureResponderEvent) => {
    if (takesPress(event, { repeats, stops, changedAt: changedAt.current })) onPress?.(event);
  };
  return (
    <SystemPressable {...props} {...repeatsProps(repeats)} {...useDisabledProps(Boolean(disabled), onPress && press)}>
      <HitSlopArea hitSlop={props.hitSlop} />
      {children}
    </SystemPressable>
  );
}
