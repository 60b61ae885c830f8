import { isAutoModel } from '@/core/models/autoModel';
import type { SettingsDocument } from '@/core/settings/types';
import { asText } from '@/core/values/narrow';
import { getAppLanguageLabel } from '@/i18n/appLanguages';
import type { Translate } from '@/i18n/translate';
import type { SettingsRowId } from './settingsSections';

/** The text at a row's end. There is none while the settings load or after they failed to. */
export function settingsRowValue(
  row: SettingsRowId,
  settings: SettingsDocument | undefined,
  newChatModelId: string,
  t: Translate,
): string | undefined {
  if (!settings) return undefined;
  switch (row) {
    case 'language':
      return getAppLanguageLabel(asText(settings.preferredLanguage));
    case 'defaultModel':
      return isAutoModel(newChatModelId) ? t('common.mobileSettings.values.autoModel') : newChatModelId;
    case 'timezone':
      return asText(settings.timezone);
    case 'imageProcessing':
      return asText(settings.imageProcessingMode);
    case 'orvaneMode':
      return asText(settings.orvaneMode);
    default:
      return undefined;
  }
}
