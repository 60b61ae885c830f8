import { useState } from 'react';
import type { EffectiveAiSettings } from '@/core/models/effectiveAiSettings';
import type { AiField } from '@/core/models/modelSupport';
import { logWarning } from '@/platform/log';
import { applyChatAiField } from '@/state/chat-settings/persistChatSettings';

/** A model option while it is being edited. A new `effective` value replaces what was staged. */
export function useStagedAiSetting<Field extends AiField>(
  settingsKey: string,
  field: Field,
  effective: EffectiveAiSettings[Field],
) {
  const [draft, setDraft] = useState(effective);
  const [followed, setFollowed] = useState(effective);
  if (!Object.is(followed, effective)) {
    setFollowed(effective);
    setDraft(effective);
  }

  const apply = async (): Promise<void> => {
    try {
      await applyChatAiField(settingsKey, field, draft);
    } catch (error) {
      logWarning('conversation-settings', `Failed to PATCH ${field}`, error);
      throw error;
    }
  };

  return { draft, setDraft, apply };
}
