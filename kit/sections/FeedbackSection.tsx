import { InlineError } from '@/ui/feedback/InlineError';
import { Spinner } from '@/ui/feedback/Spinner';
import { Section } from './Section';

export function FeedbackSection() {
  return (
    <Section title="InlineError, Spinner">
      <InlineError message="Could not load your chats." onRetry={() => undefined} />
      <Spinner />
    </Section>
  );
}
