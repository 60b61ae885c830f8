import { persistAccountSettingsPatch } from '@/api/settings/accountSettings';
import { useSettings } from '@/api/sharedQueries';
import { useAction } from '@/ui/useAction';

type Write = { patch: Parameters<typeof persistAccountSettingsPatch>[0]; onSaved?: () => void };

async function persist({ patch, onSaved }: Write): Promise<void> {
  await persistAccountSettingsPatch(patch);
  onSaved?.();
}

/**
 * The write cycle of the preference screens. Controls show the cached document and change only when the portal's
 * answer has replaced it, so a failure leaves nothing to undo. Pass a function to change a list or a record: it
 * gets the document as it is stored at that moment, and returns the patch.
 */
export function useSettingsWrite() {
  const query = useSettings();
  const saving = useAction(persist, 'common.mobileSettings.errors.saveFailed', {
    keepsError: true,
    // The default model can be picked again while the first pick is being saved.
    overlaps: true,
    whatFailed: 'common.frame.missed.setting',
  });
  const savingPatch = saving.busyWith?.patch;
  return {
    query,
    settings: query.data,
    /** After a failed load the controls work, since a write reads the document afresh. */
    isBusy: saving.busy || query.isPending,
    isSaving: saving.busy,
    savingPatch: typeof savingPatch === 'object' ? savingPatch : undefined,
    saveError: saving.error,
    clearSaveError: saving.clearError,
    write: (patch: Write['patch'], onSaved?: () => void) => saving.run({ patch, onSaved }),
  };
}
