import { expect, it } from 'vitest';
import { answer, user } from '@/core/messages/messages.fixtures';
import { deriveFreshPlanSourcePrompt } from './planSourcePrompt';

it("takes a plan's source from the first request that the user wrote", () => {
  const messages = [
    answer('hello'),
    user('go on', { metadata: { isToolContinuationTrigger: true } }),
    user(' Please revise the plan based on these revision notes: shorter'),
    user(' Plan a trip '),
  ];
  expect(deriveFreshPlanSourcePrompt({ messages })).toBe('Plan a trip');
});
