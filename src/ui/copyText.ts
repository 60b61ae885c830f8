import { translate } from '@/i18n/translate';
import { announcer } from '@/platform/announcer/announcer';
import { clipboard } from '@/platform/clipboard/clipboard';

/** Copies, and tells a screen reader, which doesn't say a button's new name. Rejects when the text didn't get there. */
export async function copyText(text: string): Promise<void> {
  await clipboard.copy(text);
  announcer.announce(translate('common.chat.messageActions.copied'));
}
