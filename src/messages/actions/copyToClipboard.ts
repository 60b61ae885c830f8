import { clipboard } from '@/platform/clipboard/clipboard';
import { logWarning } from '@/platform/log';

/** Whether the clipboard took the text. */
export async function copyToClipboard(text: string): Promise<boolean> {
  try {
    await clipboard.copy(text);
    return true;
  } catch (error) {
    logWarning('messages', 'Could not copy a message', error);
    return false;
  }
}
