import type { ReactNode } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';

export type AuthFormProps = {
  /** The form was sent by other means than its own controls, as a browser's password manager does. */
  onSubmit: () => void;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** Tells a password manager which fields belong together. On a device their `autoComplete` is enough. */
export function AuthForm({ style, children }: AuthFormProps) {
  return <View style={style}>{children}</View>;
}
