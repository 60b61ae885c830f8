import { useState } from 'react';
import { View } from 'react-native';
import {
  createPrimingEntry,
  normalizePrimingEntries,
  type PrimingEntry,
  removePrimingEntry,
  savePrimingEdit,
  setPrimingEntryEnabled,
} from '@/core/preferences/primingEntries';
import { useTranslation } from '@/i18n/useTranslation';
import { crypto } from '@/platform/crypto/crypto';
import { RowAction, RowActions, useTapAgainToConfirm } from '@/settings/RowActions';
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
import { primingEdits } from './primingEdits';

const TEXTS = 'common.mobileSettings.priming';

export function PrimingScreen() {
  const { t } = useTranslation();
  const { query, settings, isBusy, isSaving, saveError, clearSaveError, write } = useSettingsWrite();
  const edits = primingEdits.useForms();
  const [savedId, setSavedId] = useState<string>();
  const [openedId, setOpenedId] = useState<string>();
  const deletion = useTapAgainToConfirm(t(`${TEXTS}.deleteConfirm`));

  const stored = normalizePrimingEntries(settings?.primingData);
  // A new entry is stored with its first save, and one that is deleted elsewhere keeps its open editor.
  const unstored = [...edits.keys()].filter((editedId) => !stored.some(({ id }) => id === editedId));
  const entries = [...stored, ...unstored.map(createPrimingEntry)];

  function change(apply: (entries: PrimingEntry[]) => PrimingEntry[], onSaved?: () => void): void {
    setSavedId(undefined);
    write((fresh) => ({ primingData: apply(normalizePrimingEntries(fresh.primingData)) }), onSaved);
  }

  function startEditing({ id, enabled, userInput, assistantResponse }: PrimingEntry): void {
    const texts = { userInput, assistantResponse };
    primingEdits.change(id, { texts, before: texts, enabled });
    setOpenedId(id);
  }

  const renderEntry = (entry: PrimingEntry) => {
    const name = entry.userInput.trim().split(/[\r\n]/, 1)[0] || t(`${TEXTS}.untitledEntry`);
    const edit = edits.get(entry.id);
    if (edit) {
      const save = () => {
        change(
          (list) => savePrimingEdit(list, entry.id, edit, crypto.randomUuid()),
          // A moment later, because the focus goes from the closed editor to the nearest control, and those are
          // disabled until the save has ended.
          () => setTimeout(() => primingEdits.end(entry.id, edit)),
        );
        setSavedId(entry.id);
      };
      const cancel = () => {
        primingEdits.end(entry.id, edit);
        if (savedId === entry.id) clearSaveError();
      };
      return (
        <PrimingEditor
          key={entry.id}
          autoFocus={entry.id === openedId}
          texts={edit.texts}
          isBusy={isBusy}
          isSaving={isSaving && savedId === entry.id}
          onChange={(texts) => primingEdits.change(entry.id, { ...edit, texts })}
          onCancel={cancel}
          onSave={save}
        />
      );
    }
    return (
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
          <PrimaryButton
            variant="secondary"
            disabled={isBusy}
            onPress={() => startEditing(createPrimingEntry(crypto.randomUuid()))}
          >
            {t(`${TEXTS}.addEntry`)}
          </PrimaryButton>
        )}
      </SettingsSection>
    </SettingsFrame>
  );
}
