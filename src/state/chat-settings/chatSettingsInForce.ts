import { queryClient } from '@/api/queryClient';
import { privacyModesBeingSaved } from '@/api/settings/accountSettings';
import { conversationQuery, settingsQuery } from '@/api/sharedQueries';
import { resolveEncryptionModeForHydrate, strictestMode } from '@/core/settings/chatModes';
import type { ChatSettings } from '@/core/settings/types';
import { useChatSettingsStore } from './useChatSettingsStore';
import { followAccountMode } from './watchOpenChatSettings';

/**
 * The settings for a message that goes out now. While a privacy mode is being saved, the message is checked as the
 * stricter of the stored mode and the new one asks.
 */
export function chatSettingsInForce(key: string): ChatSettings {
  // The cache tells its readers of a new mode only a moment after it holds it.
  followAccountMode();
  const settings = useChatSettingsStore.getState().get(key);
  const newModes = privacyModesBeingSaved();
  if (newModes.length === 0) return settings;

  const metadata = queryClient.getQueryData(conversationQuery(key).queryKey)?.metadata;
  const storedMode = queryClient.getQueryData(settingsQuery.queryKey)?.orvaneMode;
  const asked = [storedMode, ...newModes].map((mode) => resolveEncryptionModeForHydrate(metadata, mode));
  return { ...settings, encryptionMode: strictestMode([settings.encryptionMode, ...asked]) };
}
