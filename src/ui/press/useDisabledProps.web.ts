import { useLayoutEffect, useState, type FocusEvent } from 'react';
import type { PressableProps } from 'react-native';

/**
 * A browser drops the focus of a button that becomes disabled, which often happens right after a press. So while it
 * has the focus it is only announced as disabled, and ignores presses.
 */
export function useDisabledProps(disabled: boolean, onPress: PressableProps['onPress']) {
  const [focused, setFocused] = useState<HTMLElement | null>(null);

  // The attribute is set by hand, because as a prop it would also set `disabled`.
  useLayoutEffect(() => {
    if (disabled) focused?.setAttribute('aria-disabled', 'true');
    else focused?.removeAttribute('aria-disabled');
  }, [focused, disabled]);

  return {
    disabled: disabled && !focused,
    onPress: disabled ? undefined : onPress,
    onFocus: (event: FocusEvent<HTMLElement>) => setFocused(event.currentTarget),
    // A window that is left fires this too, and keeps its focus for the way back.
    onBlur: ({ currentTarget }: FocusEvent) => currentTarget !== document.activeElement && setFocused(null),
  };
}
