import { useState } from 'react';
import { useTheme } from '@/theme/useAppTheme';
import { IconButton } from '@/ui/buttons/IconButton';
import { IconEye, IconEyeOff, IconSearch } from '@/ui/icons';
import { TextField } from '@/ui/inputs/TextField';
import { Section } from './Section';

export function FieldSection() {
  const { colors } = useTheme();
  const [revealed, setRevealed] = useState(false);
  return (
    <Section title="TextField">
      <TextField shape="pill" placeholder="Search" leading={<IconSearch size={18} color={colors.input.icon} />} />
      <TextField label="Name" placeholder="Ada Example" helpText="Shown to your team." />
      <TextField
        label="Password"
        defaultValue="secret"
        error="Use at least 12 characters."
        secureTextEntry={!revealed}
        trailing={
          <IconButton
            icon={revealed ? IconEyeOff : IconEye}
            accessibilityLabel={revealed ? 'Hide password' : 'Show password'}
            onPress={() => setRevealed(!revealed)}
          />
        }
      />
      <TextField label="Portal" value="portal.example.com" editable={false} />
      <TextField label="Instructions" placeholder="How should the assistant answer?" multiline />
    </Section>
  );
}
