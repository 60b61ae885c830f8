import { toolActivityProgressKey } from '@/core/tool-activity/activityKinds';
import { formatToolActivityDuration } from '@/core/tool-activity/formatToolActivityDuration';
import type { ActivityRow, AssistantActivityModel } from '@/core/tool-activity/types';
import type { Translate } from '@/i18n/translate';

export function resolveHeaderLabel({ header }: AssistantActivityModel, t: Translate): string {
  switch (header.state) {
    case 'usingTools':
      return header.runningKind
        ? t(`common.chat.activity.progress.${toolActivityProgressKey(header.runningKind)}`)
        : t('common.chat.activity.header.usingTools');
    case 'thinking':
      return t('common.chat.activity.header.thinking');
    case 'usedTools':
      return t('common.chat.activity.header.usedTools', { count: header.count });
    default: {
      const duration = formatToolActivityDuration(header.durationMs);
      return duration
        ? t('common.chat.activity.header.thoughtFor', { duration })
        : t('common.chat.activity.header.thought');
    }
  }
}

export function resolveRowTitle({ titleKey, toolLabel }: ActivityRow, t: Translate): string {
  return t(`common.chat.activity.title.${titleKey}`, { tool: toolLabel });
}

export function resolveRowDetail({ count = 0, countKey, detail }: ActivityRow, t: Translate): string | undefined {
  return count > 0 && countKey ? t(`common.chat.activity.detail.${countKey}`, { count }) : detail;
}
