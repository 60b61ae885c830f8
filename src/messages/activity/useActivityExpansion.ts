import { useCallback, useState } from 'react';
import type { AssistantActivityModel } from '@/core/tool-activity/types';

/** What is open in one activity card. Whenever the activity begins or ends, the card opens or closes by itself again. */
export function useActivityExpansion({ isBusy, isThinking }: AssistantActivityModel) {
  const [override, setOverride] = useState<boolean>();
  const [isReasoningExpanded, setReasoningExpanded] = useState(isThinking);
  const [expandedRows, setExpandedRows] = useState<string[]>([]);

  const [seen, setSeen] = useState({ isBusy, isThinking });
  if (seen.isBusy !== isBusy || seen.isThinking !== isThinking) {
    setSeen({ isBusy, isThinking });
    if (seen.isBusy !== isBusy) setOverride(undefined);
    if (seen.isThinking !== isThinking) setReasoningExpanded(isThinking);
  }

  const isExpanded = override ?? isBusy;
  return {
    isExpanded,
    isReasoningExpanded,
    expandedRows,
    toggleCard: useCallback(() => setOverride(!isExpanded), [isExpanded]),
    toggleReasoning: useCallback(() => setReasoningExpanded((expanded) => !expanded), []),
    toggleRow: useCallback(
      (key: string) =>
        setExpandedRows((keys) => (keys.includes(key) ? keys.filter((other) => other !== key) : [...keys, key])),
      [],
    ),
  };
}
