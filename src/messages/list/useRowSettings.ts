import { useShallow } from 'zustand/react/shallow';
import type { EveryField } from '@/core/values/narrow';
import type { RowSettings } from '@/messages/types';
import { useSteadyCallback } from '@/ui/useSteadyCallback';

/** The same record while nothing changes that a row shows: the chat screen renders again with every typed letter. */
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
    onBranchChange: useSteadyCallback(props.onBranchChange),
    onEditUserMessage: useSteadyCallback(props.onEditUserMessage),
    onRegenerate: useSteadyCallback(props.onRegenerate),
    onOpenMessageInfo: useSteadyCallback(props.onOpenMessageInfo),
    onOpenFlagMessage: useSteadyCallback(props.onOpenFlagMessage),
    onOpenWebget: useSteadyCallback(props.onOpenWebget),
    onOpenWebsearch: useSteadyCallback(props.onOpenWebsearch),
    onOpenShareConversation: useSteadyCallback(props.onOpenShareConversation),
    onDownloadConversation: useSteadyCallback(props.onDownloadConversation),
    onToggleTtsPlayback: useSteadyCallback(props.onToggleTtsPlayback),
    onOpenTtsOptions: useSteadyCallback(props.onOpenTtsOptions),
  };
  return useShallow((settings: RowSettings) => settings)(current);
}
