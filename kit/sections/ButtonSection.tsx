import { useTheme } from '@/theme/useAppTheme';
import { HeaderCircleButton } from '@/ui/buttons/HeaderCircleButton';
import { IconButton } from '@/ui/buttons/IconButton';
import { OutlineButton } from '@/ui/buttons/OutlineButton';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { IconCopy, IconPlus, IconRefresh, IconShare, IconTrash } from '@/ui/icons';
import { Row, Section } from './Section';

const VARIANTS = ['primary', 'secondary', 'ghost', 'danger', 'premium'] as const;

export function ButtonSection() {
  const { colors } = useTheme();
  return (
    <Section title="PrimaryButton, OutlineButton, HeaderCircleButton, IconButton">
      {VARIANTS.map((variant) => (
        <PrimaryButton key={variant} variant={variant}>
          {variant}
        </PrimaryButton>
      ))}
      <PrimaryButton loading>loading</PrimaryButton>
      <PrimaryButton disabled>disabled</PrimaryButton>
      <Row>
        <OutlineButton icon={IconShare} label="outline" onPress={() => undefined} />
        <OutlineButton icon={IconShare} label="busy" busy onPress={() => undefined} />
      </Row>
      <Row>
        <HeaderCircleButton accessibilityLabel="New" onPress={() => undefined}>
          <IconPlus size={22} color={colors.text} />
        </HeaderCircleButton>
        <IconButton icon={IconCopy} accessibilityLabel="Copy" />
        <IconButton icon={IconShare} accessibilityLabel="Share" color={colors.primary} />
        <IconButton icon={IconRefresh} accessibilityLabel="Refresh" loading />
        <IconButton icon={IconTrash} accessibilityLabel="Remove" disabled />
      </Row>
    </Section>
  );
}
