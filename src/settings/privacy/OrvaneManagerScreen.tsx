import { useQuery } from '@tanstack/react-query';
import { queryKeys } from '@/api/queryKeys';
import { fetchOrvaneLanguagePacks } from '@/api/services/account';
import {
  buildLanguageRows,
  normalizeLanguages,
  normalizeRegions,
  ORVANE_REGIONS,
  setLanguageSelected,
  setRegionSelected,
} from '@/core/preferences/orvanePatterns';
import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { SettingsSection } from '@/settings/SettingsSection';
import { useSettingsWrite } from '@/settings/useSettingsWrite';
import { useUserControls } from '@/settings/useUserControls';
import { Spinner } from '@/ui/feedback/Spinner';
import { useShownTogether } from '@/ui/feedback/useShownTogether';
import { IconLanguage, IconWorld } from '@/ui/icons';
import { SettingIcon } from '@/ui/settings/SettingIcon';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { SettingToggleRow } from '@/ui/settings/SettingToggleRow';

const TEXTS = 'common.mobileSettings.orvaneManager';

export function OrvaneManagerScreen() {
  const { t } = useTranslation();
  const { languages, regions } = useUserControls().orvane;
  const { settings, isBusy, saveError, write } = useSettingsWrite();
  // A failed read shows no error: the rows are then the selected languages alone.
  const packs = useQuery({ queryKey: queryKeys.orvaneLanguagePacks, queryFn: () => fetchOrvaneLanguagePacks() });
  const arePacksSettled = useShownTogether(true, !packs.isLoading);

  const selectedLanguages = normalizeLanguages(languages.editable ? settings?.orvaneLanguages : languages.value);
  const selectedRegions = normalizeRegions(regions.editable ? settings?.orvaneRegions : regions.value);

  return (
    <SettingsFrame
      title={t('common.mobileSettings.stack.orvaneManager')}
      unavailable={!languages.visible && !regions.visible && t(`${TEXTS}.unavailable`)}
      error={saveError}
    >
      {languages.visible && (
        <SettingsSection title={t(`${TEXTS}.languagesSection`)}>
          {arePacksSettled ? (
            <SettingsGroup>
              {buildLanguageRows(packs.data, selectedLanguages).map(({ code, label }) => (
                <SettingToggleRow
                  key={code}
                  icon={<SettingIcon icon={IconLanguage} />}
                  label={label}
                  value={selectedLanguages.includes(code)}
                  disabled={isBusy || !languages.editable}
                  onValueChange={(isOn) =>
                    write((fresh) => ({ orvaneLanguages: setLanguageSelected(fresh.orvaneLanguages, code, isOn) }))
                  }
                />
              ))}
            </SettingsGroup>
          ) : (
            <Spinner fill />
          )}
          <SettingsFootnote>{t(`${TEXTS}.languagesHelp`)}</SettingsFootnote>
        </SettingsSection>
      )}
      {regions.visible && arePacksSettled && (
        <SettingsSection title={t(`${TEXTS}.regionsSection`)}>
          <SettingsGroup>
            {ORVANE_REGIONS.map((code) => (
              <SettingToggleRow
                key={code}
                icon={<SettingIcon icon={IconWorld} />}
                label={t(`${TEXTS}.regions.${code}`)}
                value={selectedRegions.includes(code)}
                disabled={code === 'GLOBAL' || isBusy || !regions.editable}
                onValueChange={(isOn) =>
                  write((fresh) => ({ orvaneRegions: setRegionSelected(fresh.orvaneRegions, code, isOn) }))
                }
              />
            ))}
          </SettingsGroup>
          <SettingsFootnote>{t(`${TEXTS}.regionsHelp`)}</SettingsFootnote>
        </SettingsSection>
      )}
      {!(languages.editable && regions.editable) && <SettingsFootnote>{t(`${TEXTS}.readOnly`)}</SettingsFootnote>}
    </SettingsFrame>
  );
}
