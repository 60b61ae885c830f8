import { useState } from 'react';
import type { EffectiveAiSettings } from '@/core/models/effectiveAiSettings';
import type { AiField } from '@/core/models/modelSupport';
import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';
import { logWarning } from '@/platform/log';
import { applyChatAiField } from '@/state/chat-settings/persistChatSettings';

/** A model option while it is being edited. A new `effective` value replaces what was staged. */
export function useStagedAiSetting<Field extends AiField>(
  settingsKey: string,
  field: Field,
  effective: EffectiveAiSettings[Field],
) {
  const { t } = useTranslation();
  const [draft, setDraft] = useState(effective);
  const [followed, setFollowed] = useState(effective);
  if (!Object.is(followed, effective)) {
    setFollowed(effective);
    setDraft(effective);
  }

  /** Returns the message of a refused save, else null. */
  const apply = async (): Promise<string | null> => {
    try {
      await applyChatAiField(settingsKey, field, draft);
      return null;
    } catch (error) {
      logWarning('conversation-settings', `Failed to PATCH ${field}`, error);
      return failureText(error, t('common.chat.settings.notSaved'));
    }
  };

  return { draft, setDraft, apply };
}
