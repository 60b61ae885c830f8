import { memo } from 'react';
import { View } from 'react-native';
import { shallow } from 'zustand/shallow';
import { formatToolActivityDuration } from '@/core/tool-activity/formatToolActivityDuration';
import type { ActivityRow } from '@/core/tool-activity/types';
import { joinYamlDocuments } from '@/core/web-tools/readWebYaml';
import { useTranslation } from '@/i18n/useTranslation';
import type { MessageCallbacks } from '@/messages/types';
import { ActivityLine } from './ActivityLine';
import { resolveRowDetail, resolveRowTitle } from './activityTexts';
import { GenericToolDetail } from './GenericToolDetail';
import { iconForToolActivityKind } from './iconForToolActivityKind';

export type WebToolCallbacks = Pick<MessageCallbacks, 'onOpenWebsearch' | 'onOpenWebget'>;

type Props = WebToolCallbacks & {
  row: ActivityRow;
  rowKey: string;
  expanded: boolean;
  onToggle: (rowKey: string) => void;
};

/** The activity reader returns new rows for every streamed word, so they are compared by value. */
function areEqual({ row: a, ...before }: Props, { row: b, ...now }: Props): boolean {
  return (
    shallow(before, now) &&
    shallow(a.yamlContents, b.yamlContents) &&
    shallow({ ...a, yamlContents: null }, { ...b, yamlContents: null })
  );
}

/** A web tool opens its sheet; any other tool expands in place. */
export const ToolEntry = memo(function ToolEntry({ row, rowKey, expanded, onToggle, ...callbacks }: Props) {
  const { t } = useTranslation();
  const { detailMode, yamlContents } = row;

  function handlePress() {
    if (detailMode === 'generic' || yamlContents.length === 0) onToggle(rowKey);
    else if (detailMode === 'websearch') callbacks.onOpenWebsearch?.(yamlContents);
    else callbacks.onOpenWebget?.(joinYamlDocuments(yamlContents));
  }

  return (
    <View>
      <ActivityLine
        status={row.status}
        icon={iconForToolActivityKind(row.kind)}
        title={resolveRowTitle(row, t)}
        detail={resolveRowDetail(row, t)}
        duration={formatToolActivityDuration(row.durationMs)}
        expanded={expanded}
        hasChevron={row.status !== 'running'}
        onPress={handlePress}
      />
      {expanded && detailMode === 'generic' && <GenericToolDetail yamlContents={yamlContents} />}
    </View>
  );
}, areEqual);
