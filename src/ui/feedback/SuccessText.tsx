import { useTheme } from '@/theme/useAppTheme';
import { AlertText } from './AlertText';

/** Confirms an action where it was started; a screen reader announces it. */
export function SuccessText({ children }: { children: string }) {
  const { colors } = useTheme();
  return (
    <AlertText role="status" variant="caption" color={colors.success}>
      {children}
    </AlertText>
  );
}
