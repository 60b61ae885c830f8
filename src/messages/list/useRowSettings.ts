import { useShallow } from 'zustand/react/shallow';
import type { EveryField } from '@/core/values/narrow';
import type { RowSettings } from '@/messages/types';
import { useStableCallback } from '@/ui/useStableCallback';

/** Returns the same record while nothing changes that a row shows: the chat screen also renders for other reasons. */
export function useRowSettings(props: RowSettings): RowSettings {
  const current: EveryField<RowSettings> = {
    catalog: props.catalog,
    chatView: props.chatView,
    isStreaming: props.isStreaming,
    hasFailed: props.hasFailed,
    liveText: props.liveText,
    branchSwitchDisabled: props.branchSwitchDisabled,
    switchingBranchOf: props.switchingBranchOf,
    isPreparingMedia: props.isPreparingMedia,
    ttsEnabled: props.ttsEnabled,
    subscribeToAudioState: props.subscribeToAudioState,
    getMessageAudioState: props.getMessageAudioState,
    onBranchChange: useStableCallback(props.onBranchChange),
    onEditUserMessage: useStableCallback(props.onEditUserMessage),
    onRegenerate: useStableCallback(props.onRegenerate),
    onOpenMessageInfo: useStableCallback(props.onOpenMessageInfo),
    onOpenFlagMessage: useStableCallback(props.onOpenFlagMessage),
    onOpenWebget: useStableCallback(props.onOpenWebget),
    onOpenWebsearch: useStableCallback(props.onOpenWebsearch),
    onOpenShareConversation: useStableCallback(props.onOpenShareConversation),
    onDownloadConversation: useStableCallback(props.onDownloadConversation),
    onToggleTtsPlayback: useStableCallback(props.onToggleTtsPlayback),
    onOpenTtsOptions: useStableCallback(props.onOpenTtsOptions),
  };
  return useShallow((settings: RowSettings) => settings)(current);
}
