import { useState } from 'react';
import { sessionSignal } from '@/api/session/sessionSignal';
import { useModels } from '@/api/sharedQueries';
import { ModelPickerSheet } from '@/chat-settings/ModelPickerSheet';
import { pickChatModel } from '@/chat/pickChatModel';
import { isAutoModel } from '@/core/models/autoModel';
import type { ModelEntry } from '@/core/models/types';
import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { useSettingsWrite } from '@/settings/useSettingsWrite';
import { useNewChatModel } from '@/state/useNewChatModel';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconSparkles } from '@/ui/icons';
import { SettingIcon } from '@/ui/settings/SettingIcon';
import { SettingRow } from '@/ui/settings/SettingRow';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';

const NO_MODELS: ModelEntry[] = [];

export function PreferencesModelScreen() {
  const { t } = useTranslation();
  const { query, isSaving, saveError, write } = useSettingsWrite();
  const models = useModels().data ?? NO_MODELS;
  const [isPicking, setIsPicking] = useState(false);
  const { id: modelId, entry } = useNewChatModel();
  const name = isAutoModel(modelId) ? t('common.mobileSettings.values.autoModel') : (entry?.name ?? modelId);

  function choose(defaultModel: string): void {
    const sessionEnded = sessionSignal();
    write({ defaultModel }, () => {
      if (!sessionEnded.aborted) pickChatModel(defaultModel, 'PreferencesModelScreen');
    });
  }

  return (
    <SettingsFrame title={t('common.mobileSettings.stack.preferencesModel')} error={saveError}>
      <SettingsGroup>
        <SettingRow
          icon={isSaving ? <Spinner /> : <SettingIcon icon={IconSparkles} />}
          label={t('common.mobileSettings.rows.defaultModel')}
          value={query.isPending ? null : name}
          onPress={() => setIsPicking(true)}
        />
      </SettingsGroup>
      <SettingsFootnote>{t('common.mobileSettings.preferencesModel.help')}</SettingsFootnote>
      <ModelPickerSheet
        visible={isPicking}
        models={models}
        selectedModelId={modelId}
        defaultModelId={modelId}
        showContextWindow={false}
        onSelect={choose}
        onClose={() => setIsPicking(false)}
      />
    </SettingsFrame>
  );
}
