import type { Conversation } from '@/core/conversations/types';
import { rawMessageText } from '@/core/message-list/messageFields';
import {
  countWords,
  readCompletionTokens,
  readConversationTemperatureValue,
  readMessageModelName,
  readProcessingMetrics,
  readStreamingDuration,
  readUserBranchDisplayIndex,
} from '@/core/messages/messageInfoReaders';
import { formatProcessingBreakdown } from '@/core/messages/processingBreakdown';
import type { ChatMessage } from '@/core/messages/types';
import { SECOND_MS } from '@/core/time/units';
import { finiteNumber } from '@/core/values/narrow';
import type { Translate } from '@/i18n/translate';
import { countText, row, type InfoLine, type InfoSection } from './infoLines';
import { orvaneCheckSection, privacySection } from './privacySections';
import { questionSections } from './questionSections';

function speedLines(message: ChatMessage, t: Translate): InfoLine[] {
  const tokens = readCompletionTokens(message);
  const seconds = (readStreamingDuration(message) ?? 0) / SECOND_MS;
  const rate = tokens && seconds ? Math.round(tokens / seconds) : 0;
  const time = seconds ? `${Number(seconds.toFixed(3))}s` : undefined;
  return [
    ...row(t('common.chat.messageInfo.completionTokens'), tokens?.toLocaleString()),
    ...row(t('common.chat.messageInfo.responseTime'), time, rate ? `(${rate} tok/s)` : undefined),
  ];
}

function breakdownSection(message: ChatMessage, t: Translate): InfoSection[] {
  const lines = formatProcessingBreakdown(readProcessingMetrics(message)).map((phase): InfoLine => ({
    kind: 'row',
    label: `${phase.icon} ${phase.labelKey ? t(phase.labelKey) : phase.key}`,
    value: `${phase.durationSeconds.toFixed(2)}s`,
    supplemental: phase.supplemental,
    valueBold: phase.isTotal,
  }));
  return lines.length > 0 ? [{ title: t('common.chat.messageInfo.processingBreakdown'), lines }] : [];
}

function branchingSection(message: ChatMessage, t: Translate): InfoSection[] {
  const index = readUserBranchDisplayIndex(message);
  if (index === undefined && !message.userBranchInfo) return [];
  const lines = [
    ...row(t('common.chat.messageInfo.userBranch'), index === undefined ? undefined : `#${index}`),
    ...row(t('common.chat.messageInfo.totalUserBranches'), finiteNumber(message.userBranchMetadata?.totalBranches)),
    ...row(
      t('common.chat.messageInfo.assistantBranches'),
      finiteNumber(message.assistantBranchMetadata?.totalBranches),
    ),
  ];
  return [{ title: t('common.chat.messageInfo.branching'), accent: 'branching', lines }];
}

export type MessageInChat = { message: ChatMessage; messageIndex: number; conversation?: Conversation | null };

/** Everything that is recorded about a message, in the order of the information sheet. */
export function describeMessage({ message, messageIndex, conversation }: MessageInChat, t: Translate): InfoSection[] {
  const text = rawMessageText(message);
  const temperature = row(t('common.chat.messageInfo.temperature'), readConversationTemperatureValue(conversation));
  const length = row(t('common.chat.messageInfo.contentLength'), countText('chars', text.length, t));

  function answerSections(): InfoSection[] {
    const name = readMessageModelName(message) ?? t('common.chat.messageInfo.notRecorded');
    return [
      { lines: [...row(t('common.chat.messageInfo.model'), name), ...temperature, ...speedLines(message, t)] },
      ...breakdownSection(message, t),
      { lines: length },
      ...privacySection(message, t),
    ];
  }

  function otherSections(): InfoSection[] {
    if (message.role !== 'user') return [{ lines: [...temperature, ...length] }];
    const words = text && t('common.chat.messageInfo.words', { count: countWords(text) });
    const position = row(t('common.chat.messageInfo.messageIndex'), `#${messageIndex + 1}`);
    return [
      { lines: [...temperature, ...length, ...position, ...row(t('common.chat.messageInfo.wordCount'), words)] },
      ...questionSections(message, t),
    ];
  }

  return [
    ...(message.role === 'assistant' ? answerSections() : otherSections()),
    ...orvaneCheckSection(message, t),
    ...branchingSection(message, t),
  ].filter(({ title, lines }) => title || lines.length > 0);
}
