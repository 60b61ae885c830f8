import { expect, test } from 'vitest';
import { applyDraftStateToConversation } from '@/core/drafts/conversationDraftState';
import { buildDraftPayload } from '@/core/drafts/draftPayload';
import { mergeDraftFieldsOnIndexRefresh, promoteConversationFromDraftIfMessaged } from './listedDrafts';

test('a draft stops being one with its first message, whatever the index says', () => {
  const draft = buildDraftPayload({ promptText: 'Hi' });
  const parked = applyDraftStateToConversation({ id: 'c' }, draft, 'Hi');
  const row = { source: 'user', is_draft: true };
  expect(promoteConversationFromDraftIfMessaged(parked)).toBe(parked);
  expect(mergeDraftFieldsOnIndexRefresh(parked, row)).toEqual({ messagesLoaded: true, draft });

  const sent = { ...parked, messages: [{ role: 'user' as const, content: 'Hi' }] };
  expect(promoteConversationFromDraftIfMessaged(sent)).toEqual({
    ...sent,
    draft: undefined,
    metadata: { source: 'user' },
  });
  expect(mergeDraftFieldsOnIndexRefresh(sent, row)).toEqual({ messagesLoaded: true, metadata: { source: 'user' } });
});
