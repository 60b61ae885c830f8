import { View } from 'react-native';
import type { IconComponent } from '@/ui/icons';

type Props = { icon: IconComponent; label: string; size: number; color: string };

/** An icon that says what no text beside it does. */
export function LabelledIcon({ icon: Icon, label, ...look }: Props) {
  return (
    // A phone leaves out a view that only holds another one, and its label with it.
    <View collapsable={false} role="img" aria-label={label}>
      <Icon {...look} />
    </View>
  );
}
