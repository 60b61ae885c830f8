import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';
import { Row, Section } from './Section';

const VARIANTS = ['screenTitle', 'title', 'body', 'caption', 'value'] as const;
const COLOR_ROLES = [
  'textStrong',
  'text',
  'textMuted',
  'textFaint',
  'link',
  'accent',
  'success',
  'warning',
  'error',
] as const;

export function TextSection() {
  const { colors } = useTheme();
  return (
    <Section title="AppText">
      {VARIANTS.map((variant) => (
        <AppText key={variant} variant={variant}>
          {variant}: a good question, well put
        </AppText>
      ))}
      <Row>
        {COLOR_ROLES.map((role) => (
          <AppText key={role} variant="caption" color={colors[role]}>
            {role}
          </AppText>
        ))}
      </Row>
    </Section>
  );
}
