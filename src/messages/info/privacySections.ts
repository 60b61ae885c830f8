import { readPrivacyData } from '@/core/messages/messageInfoReaders';
import type { ChatMessage } from '@/core/messages/types';
import { asList, asRecord, asText, isRecord, recordsIn } from '@/core/values/narrow';
import type { Translate } from '@/i18n/translate';
import { block, bullet, row, shown, type InfoLine, type InfoSection } from './infoLines';

function serviceLines(entry: unknown, t: Translate): InfoLine[] {
  if (!isRecord(entry)) return bullet(asText(entry));
  const notes = (['purpose', 'dataShared'] as const).flatMap((field) =>
    entry[field] ? `${t(`common.chat.messageInfo.${field}`)}: ${shown(entry[field])}` : [],
  );
  return bullet(shown(entry.service), notes);
}

/** The report of an answer that was produced under Orvane's protection. */
export function privacySection(message: ChatMessage, t: Translate): InfoSection[] {
  const data = readPrivacyData(message);
  if (data?.orvaneActive !== true) return [];

  const services = asList(data.externalServicesUsed).flatMap((entry) => serviceLines(entry, t));
  const plugins = recordsIn(data.pluginsUsed).flatMap(({ pluginName, pluginId, isExternal }) => {
    const name = shown(pluginName || pluginId) ?? 'Plugin';
    return bullet(isExternal ? `${name} ${t('common.chat.messageInfo.externalPlugin')}` : name);
  });
  const grounding =
    typeof data.groundingUsed === 'boolean'
      ? t(`common.chat.messageInfo.${data.groundingUsed ? 'used' : 'notUsed'}`)
      : undefined;

  const lines: InfoLine[] = [
    {
      kind: 'row',
      label: t('common.chat.messageInfo.orvaneEncryption'),
      value: t('common.chat.messageInfo.active'),
      accent: 'privacy',
    },
    ...row(t('common.chat.messageInfo.encryptionLevel'), data.encryptionLevel),
    ...block(t('common.chat.messageInfo.externalServices'), services),
    ...block(t('common.chat.messageInfo.pluginsUsed'), plugins),
    ...row(t('common.chat.messageInfo.knowledgeGrounding'), grounding),
    { kind: 'disclaimer', text: t('common.chat.messageInfo.encryptionDisclaimer') },
  ];
  return [{ title: t('common.chat.messageInfo.privacyProtection'), accent: 'privacy', lines }];
}

/** What the privacy check found in a message. */
export function orvaneCheckSection(message: ChatMessage, t: Translate): InfoSection[] {
  const check = asRecord(message.orvaneMetadata);
  if (!check) return [];
  const status = t(`common.chat.messageInfo.${check.encrypted ? 'encrypted' : 'noEntitiesFound'}`);
  const lines = [
    ...row(t('common.chat.messageInfo.status'), status),
    ...row(t('common.chat.messageInfo.entitiesDetected'), check.entitiesDetected),
  ];
  return [{ title: t(`common.chat.messageInfo.${check.encrypted ? 'encryptionReport' : 'orvaneAnalysis'}`), lines }];
}
