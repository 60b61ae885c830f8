import { useState } from 'react';
import { View } from 'react-native';
import {
  createPrimingEntry,
  normalizePrimingEntries,
  type PrimingEntry,
  type PrimingTexts,
  removePrimingEntry,
  savePrimingTexts,
  setPrimingEntryEnabled,
} from '@/core/preferences/primingEntries';
import { useTranslation } from '@/i18n/useTranslation';
import { crypto } from '@/platform/crypto/crypto';
import { RowAction, RowActions, useSecondTap } from '@/settings/RowActions';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { SettingsSection } from '@/settings/SettingsSection';
import { useSettingsWrite } from '@/settings/useSettingsWrite';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { LoadedView } from '@/ui/feedback/LoadedView';
import { IconBook } from '@/ui/icons';
import { SettingIcon } from '@/ui/settings/SettingIcon';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { SettingToggleRow } from '@/ui/settings/SettingToggleRow';
import { PrimingEditor } from './PrimingEditor';

const TEXTS = 'common.mobileSettings.priming';

type Edit = { id: string; texts: PrimingTexts; isSubmitted?: boolean };

export function PrimingScreen() {
  const { t } = useTranslation();
  const { query, settings, isBusy, isSaving, saveError, write } = useSettingsWrite();
  const [edit, setEdit] = useState<Edit | null>(null);
  const deletion = useSecondTap(t(`${TEXTS}.deleteConfirm`));

  const stored = normalizePrimingEntries(settings?.primingData);
  // An entry that is deleted elsewhere keeps its open editor.
  const entries = edit && !stored.some(({ id }) => id === edit.id) ? [...stored, createPrimingEntry(edit.id)] : stored;

  function change(apply: (entries: PrimingEntry[]) => PrimingEntry[], onSaved?: () => void): void {
    setEdit((open) => open && { ...open, isSubmitted: false });
    write((fresh) => ({ primingData: apply(normalizePrimingEntries(fresh.primingData)) }), onSaved);
  }

  function startEditing({ id, userInput, assistantResponse }: PrimingEntry): void {
    setEdit({ id, texts: { userInput, assistantResponse } });
  }

  function add(): void {
    const entry = createPrimingEntry(crypto.randomUuid());
    change(
      (list) => [...list, entry],
      () => startEditing(entry),
    );
  }

  function save({ id, texts }: Edit): void {
    change(
      (list) => savePrimingTexts(list, id, texts),
      () => setEdit(null),
    );
    setEdit({ id, texts, isSubmitted: true });
  }

  const renderEntry = (entry: PrimingEntry) => {
    const name = entry.userInput.trim().split(/[\r\n]/, 1)[0] || t(`${TEXTS}.untitledEntry`);
    return entry.id === edit?.id ? (
      <PrimingEditor
        key={entry.id}
        texts={edit.texts}
        isBusy={isBusy}
        isSaving={isSaving && edit.isSubmitted === true}
        onChange={(texts) => setEdit({ id: edit.id, texts })}
        onCancel={() => setEdit(null)}
        onSave={() => save(edit)}
      />
    ) : (
      <View key={entry.id} role="group" aria-label={name}>
        <SettingToggleRow
          label={name}
          labelLines={2}
          accessibilityLabel={t(`${TEXTS}.entryEnabled`)}
          value={entry.enabled}
          disabled={isBusy}
          onValueChange={(isOn) => change((list) => setPrimingEntryEnabled(list, entry.id, isOn))}
        />
        <RowActions>
          <RowAction label={t(`${TEXTS}.edit`)} disabled={isBusy} onPress={() => startEditing(entry)} />
          <RowAction
            isDestructive
            label={t(deletion.armedId === entry.id ? `${TEXTS}.deleteConfirm` : `${TEXTS}.delete`)}
            disabled={isBusy}
            onPress={() => deletion.tap(entry.id, () => change((list) => removePrimingEntry(list, entry.id)))}
          />
        </RowActions>
      </View>
    );
  };

  return (
    <SettingsFrame title={t('common.mobileSettings.stack.priming')} error={saveError}>
      <SettingsGroup>
        <SettingToggleRow
          icon={<SettingIcon icon={IconBook} />}
          label={t(`${TEXTS}.enable`)}
          value={settings?.sessionPriming === true}
          disabled={isBusy}
          onValueChange={(sessionPriming) => write({ sessionPriming })}
        />
      </SettingsGroup>
      <SettingsFootnote>{t(`${TEXTS}.help`)}</SettingsFootnote>
      <SettingsSection title={t(`${TEXTS}.entriesSection`)}>
        <LoadedView
          query={query}
          isEmpty={() => entries.length === 0}
          empty={<SettingsFootnote>{t(`${TEXTS}.empty`)}</SettingsFootnote>}
        >
          {() => <SettingsGroup dividerInset={0}>{entries.map(renderEntry)}</SettingsGroup>}
        </LoadedView>
        {!query.isPending && (
          <PrimaryButton variant="secondary" disabled={isBusy} onPress={add}>
            {t(`${TEXTS}.addEntry`)}
          </PrimaryButton>
        )}
      </SettingsSection>
    </SettingsFrame>
  );
}
