import type { ReactNode } from 'react';
import { useTheme } from '@/theme/useAppTheme';
import { Card } from '@/ui/layout/Card';
import { AppText } from '@/ui/text/AppText';

type Props = { title: string; text: string; children?: ReactNode };

export function InfoCard({ title, text, children }: Props) {
  const { colors } = useTheme();
  return (
    <Card>
      <AppText variant="title" role="heading" aria-level={2}>
        {title}
      </AppText>
      <AppText color={colors.textMuted}>{text}</AppText>
      {children}
    </Card>
  );
}
