import { logWarning } from '@/platform/log';
import { copyText } from '@/ui/copyText';

/** Whether the clipboard took the text. */
export async function copyToClipboard(text: string): Promise<boolean> {
  try {
    await copyText(text);
    return true;
  } catch (error) {
    logWarning('messages', 'Could not copy a message', error);
    return false;
  }
}
