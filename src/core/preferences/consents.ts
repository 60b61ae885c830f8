import { asRecord, asText, recordsIn, type UnknownRecord } from '@/core/values/narrow';

export type ConsentFeature = 'grounding' | 'image_generation' | 'plugin';
export type ConsentActionBody = {
  action: 'grant' | 'revoke' | 'reset_all';
  feature?: ConsentFeature;
  pluginId?: string;
  rememberChoice?: false;
};
type Consents = UnknownRecord | undefined;

export function buildConsentActionBody(
  action: ConsentActionBody['action'],
  feature?: ConsentFeature,
  pluginId?: string,
): ConsentActionBody {
  if (action === 'reset_all') return { action };
  return { action, feature, ...(feature === 'plugin' && pluginId ? { pluginId } : {}), rememberChoice: false };
}

const grantOf = (consent: unknown) => asRecord(consent)?.granted;
const pluginConsents = (consents: Consents) => new Map(Object.entries(asRecord(consents?.external_plugins) ?? {}));

export const isGroundingGranted = (consents: Consents) => grantOf(consents?.grounding_external_search) === true;
export const isImageGenerationGranted = (consents: Consents) => grantOf(consents?.image_generation) === true;
export const isPluginGranted = (consents: Consents, pluginId: string) =>
  grantOf(pluginConsents(consents).get(pluginId)) === true;

export function hasAnyConsent(consents: Consents): boolean {
  if (grantOf(consents?.grounding_external_search) || grantOf(consents?.image_generation)) return true;
  return [...pluginConsents(consents).values()].some((consent) => grantOf(consent) === true);
}

/** The plugins that declare that they send data to an outside service. */
export function listExternalPlugins(catalog: readonly unknown[]): { id: string; name: string }[] {
  return recordsIn(catalog).flatMap((plugin) => {
    const id = asText(plugin.id);
    const isExternal = asRecord(plugin.externalData)?.sendsDataExternal === true;
    return id && isExternal ? { id, name: asText(plugin.name) || id } : [];
  });
}
