import { collectMessageMetadataFiles } from '@/core/messages/collectMessageMetadataFiles';
import type { ChatMessage } from '@/core/messages/types';
import { asList, asRecord, asText, finiteNumber, recordsIn, type UnknownRecord } from '@/core/values/narrow';
import type { Translate } from '@/i18n/translate';
import { block, bullet, countText, row, shown, timeText, type InfoLine, type InfoSection } from './infoLines';

function fileLine(filename: unknown, details: (string | undefined)[]): InfoLine {
  return { kind: 'file', filename: shown(filename) ?? '', details: details.filter(Boolean).join(' · ') };
}

function fileLines(message: ChatMessage, t: Translate): InfoLine[] {
  const { files, singleFile, fileContents } = collectMessageMetadataFiles(message);
  const tokens = (file: UnknownRecord) => countText('tokens', file.token_count, t);
  return [
    ...files.map((file) => fileLine(file.filename, [tokens(file), timeText(asText(file.timestamp))])),
    ...(singleFile ? [fileLine(singleFile.filename, [tokens(singleFile)])] : []),
    ...fileContents.map((content, index) => {
      const metadata = asRecord(content.metadata) ?? {};
      const bytes = finiteNumber(metadata.filesize);
      return fileLine(metadata.source || `File ${index + 1}`, [
        tokens(metadata),
        countText('chars', metadata.char_count, t),
        countText('words', metadata.word_count, t),
        bytes ? `${(bytes / 1024).toFixed(1)} KB` : undefined,
        shown(metadata.filetype),
      ]);
    }),
  ];
}

function agentLines(run: UnknownRecord, t: Translate): InfoLine[] {
  const variables = recordsIn(run.inputVariables).flatMap(({ name, value }) =>
    bullet(`${shown(name) ?? ''}: ${shown(value) ?? ''}`),
  );
  const files = recordsIn(run.files).flatMap(({ filename, token_count }) => {
    const tokens = countText('tokens', token_count, t);
    return bullet(`${shown(filename) ?? ''}${tokens ? ` (${tokens})` : ''}`);
  });
  const references = recordsIn(run.references).flatMap(({ title, url }) => bullet(shown(title || url)));
  return [
    ...row(t('common.chat.messageInfo.agent'), run.agentName || run.agentId || t('common.chat.messageInfo.unknown')),
    ...row(t('common.chat.messageInfo.source'), shown(run.executionSource)?.replaceAll('_', ' ')),
    ...row(t('common.chat.messageInfo.executedAt'), timeText(run.executedAt)),
    ...block(t('common.chat.messageInfo.inputVariables'), variables),
    ...block(t('common.chat.messageInfo.agentFiles'), files),
    ...block(t('common.chat.messageInfo.references'), references),
  ];
}

function countedSection(title: string, lines: InfoLine[]): InfoSection[] {
  return lines.length > 0 ? [{ title: `${title} (${lines.length})`, lines }] : [];
}

/** What went out with a user's message. */
export function questionSections(message: ChatMessage, t: Translate): InfoSection[] {
  const run = asRecord(message.agentExecution);
  const plugins = asList(message.plugins).flatMap((id) => bullet(asText(id)));
  const emails = recordsIn(message.attachedEmailIds).flatMap((email) =>
    bullet(shown(email.userEmail || email.messageId)),
  );
  const agent: InfoSection[] = run
    ? [{ title: t('common.chat.messageInfo.agentExecution'), accent: 'agent', lines: agentLines(run, t) }]
    : [];
  return [
    ...countedSection(t('common.chat.messageInfo.filesAttached'), fileLines(message, t)),
    ...countedSection(t('common.chat.messageInfo.pluginsUsed'), plugins),
    ...agent,
    ...countedSection(t('common.chat.messageInfo.emailsAttached'), emails),
  ];
}
