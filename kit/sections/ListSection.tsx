import { useState } from 'react';
import { useTheme } from '@/theme/useAppTheme';
import { type Loaded, LoadedView } from '@/ui/feedback/LoadedView';
import { IconCheck, IconFolder } from '@/ui/icons';
import { ListRow } from '@/ui/list/ListRow';
import { Section } from './Section';

const read = (data?: string[], error?: Error): Loaded<string[]> => ({ data, error, refetch: () => undefined });
const STATES = {
  filled: read(['Travel', 'Work', 'Archive']),
  empty: read([]),
  failed: read(undefined, new Error('The folders could not be read.')),
  loading: read(),
};

export function ListSection() {
  const { colors } = useTheme();
  const [chosen, setChosen] = useState('Travel');
  return (
    <Section title="ListRow, LoadedView">
      {Object.entries(STATES).map(([state, query]) => (
        <LoadedView key={state} query={query} empty="No folders yet.">
          {(names) =>
            names.map((name) => (
              <ListRow
                key={name}
                leading={<IconFolder size={20} color={colors.icon} />}
                title={name}
                detail="3 chats"
                trailing={name === chosen && <IconCheck size={20} color={colors.primary} />}
                selected={name === chosen}
                disabled={name === 'Archive'}
                onPress={() => setChosen(name)}
              />
            ))
          }
        </LoadedView>
      ))}
    </Section>
  );
}
