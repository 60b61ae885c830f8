import { View } from 'react-native';
import type { AuthFormProps } from './AuthForm';

export function AuthForm({ onSubmit, style, children }: AuthFormProps) {
  return (
    <form
      noValidate
      style={{ display: 'contents' }}
      onSubmit={(event) => {
        event.preventDefault();
        onSubmit();
      }}
    >
      <View style={style}>{children}</View>
    </form>
  );
}
