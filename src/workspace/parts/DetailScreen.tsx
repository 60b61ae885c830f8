import type { ReactNode } from 'react';
import { Spinner } from '@/ui/feedback/Spinner';
import { EDITOR_CONTENT_MAX_WIDTH } from '@/ui/layout/layoutRules';
import { Screen } from '@/ui/layout/Screen';

type Props = { title: string; subtitle: ReactNode; subtitleLines?: number; isLoading: boolean; children: ReactNode };

/** The scaffold of the four detail routes. The spinner stands beside the title, so nothing moves when it goes. */
export function DetailScreen({ isLoading, ...screen }: Props) {
  return (
    <Screen {...screen} underStackHeader maxContentWidth={EDITOR_CONTENT_MAX_WIDTH} action={isLoading && <Spinner />} />
  );
}
