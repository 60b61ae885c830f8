import { useQuery, useQueryClient } from '@tanstack/react-query';
import { queryKeys } from '@/api/queryKeys';
import { fetchPrivacyConsents, postPrivacyConsent } from '@/api/services/account';
import { fetchPluginsCatalog } from '@/api/services/plugins';
import {
  buildConsentActionBody,
  type ConsentActionBody,
  type ConsentFeature,
  hasAnyConsent,
  isGroundingGranted,
  isImageGenerationGranted,
  isPluginGranted,
  listExternalPlugins,
} from '@/core/preferences/consents';
import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { SettingsSection } from '@/settings/SettingsSection';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { LoadedView } from '@/ui/feedback/LoadedView';
import { IconPhoto, IconPlugConnected, IconWorldSearch } from '@/ui/icons';
import { SettingIcon } from '@/ui/settings/SettingIcon';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { SettingToggleRow } from '@/ui/settings/SettingToggleRow';
import { useAction } from '@/ui/useAction';

const TEXTS = 'common.mobileSettings.privacy';

export function PrivacyScreen() {
  const { t } = useTranslation();
  const cache = useQueryClient();
  const query = useQuery({ queryKey: queryKeys.privacyConsents, queryFn: () => fetchPrivacyConsents() });
  const catalog = useQuery({ queryKey: queryKeys.consentPlugins, queryFn: () => fetchPluginsCatalog() });
  const plugins = listExternalPlugins(catalog.data ?? []);

  // The write counts as running until the record has been read again, or a switch would show its old state as final.
  // One whose answer got lost may have been stored, too.
  const saving = useAction(
    (body: ConsentActionBody) =>
      postPrivacyConsent(body).finally(() =>
        cache.invalidateQueries({ queryKey: queryKeys.privacyConsents }, { throwOnError: true }),
      ),
    'common.mobileSettings.errors.saveFailed',
    { keepsError: true, whatFailed: 'common.frame.missed.setting' },
  );

  const toggle = (feature: ConsentFeature, pluginId?: string) => ({
    disabled: saving.busy,
    onValueChange: (isOn: boolean) => saving.run(buildConsentActionBody(isOn ? 'grant' : 'revoke', feature, pluginId)),
  });

  return (
    <SettingsFrame title={t('common.mobileSettings.stack.privacy')} error={saving.error}>
      <LoadedView query={query} isComplete={!catalog.isLoading}>
        {(consents) => (
          <>
            <SettingsSection title={t(`${TEXTS}.externalSection`)}>
              <SettingsGroup>
                <SettingToggleRow
                  icon={<SettingIcon icon={IconWorldSearch} />}
                  label={t(`${TEXTS}.grounding`)}
                  value={isGroundingGranted(consents)}
                  {...toggle('grounding')}
                />
                <SettingToggleRow
                  icon={<SettingIcon icon={IconPhoto} />}
                  label={t(`${TEXTS}.imageGeneration`)}
                  value={isImageGenerationGranted(consents)}
                  {...toggle('image_generation')}
                />
              </SettingsGroup>
              <SettingsFootnote>{t(`${TEXTS}.externalHelp`)}</SettingsFootnote>
            </SettingsSection>
            {plugins.length > 0 && (
              <SettingsSection title={t(`${TEXTS}.pluginsSection`)}>
                <SettingsGroup>
                  {plugins.map(({ id, name }) => (
                    <SettingToggleRow
                      key={id}
                      icon={<SettingIcon icon={IconPlugConnected} />}
                      label={name}
                      value={isPluginGranted(consents, id)}
                      {...toggle('plugin', id)}
                    />
                  ))}
                </SettingsGroup>
              </SettingsSection>
            )}
            <SettingsSection title={t(`${TEXTS}.resetSection`)}>
              <PrimaryButton
                variant="secondary"
                disabled={saving.busy || !hasAnyConsent(consents)}
                onPress={() => saving.run(buildConsentActionBody('reset_all'))}
              >
                {t(`${TEXTS}.resetAll`)}
              </PrimaryButton>
              <SettingsFootnote>{t(`${TEXTS}.resetHelp`)}</SettingsFootnote>
            </SettingsSection>
          </>
        )}
      </LoadedView>
    </SettingsFrame>
  );
}
