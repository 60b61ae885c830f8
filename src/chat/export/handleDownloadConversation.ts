import { publicConfig } from '@/chat/state/portalData';
import { setScreenState, showNotice } from '@/chat/state/screenState';
import type { Conversation } from '@/core/conversations/types';
import { readConversationTemperatureValue } from '@/core/messages/messageInfoReaders';
import type { ChatMessage } from '@/core/messages/types';
import { asList, nonBlankText } from '@/core/values/narrow';
import { failureText } from '@/i18n/failureText';
import { translate } from '@/i18n/translate';
import { fileSharing } from '@/platform/files/fileSharing';
import { exportConversationPdf, PDF_MIME_TYPE } from './exportConversationPdf';

let isExporting = false;

/** Writes the shown messages of the open conversation as a PDF and hands it to the user. */
export async function handleDownloadConversation(
  conversation: Conversation | null | undefined,
  messages: readonly ChatMessage[],
): Promise<void> {
  if (isExporting || !conversation || messages.length === 0) return;
  isExporting = true;
  showNotice(translate('common.chat.messageActions.pdfPreparing'));
  try {
    const { uri } = await exportConversationPdf({
      title: nonBlankText(conversation.title) ?? translate('common.chat.messageActions.pdfDefaultTitle'),
      messages,
      instanceName: nonBlankText(publicConfig()?.instanceName),
      model: nonBlankText(conversation.model?.name),
      temperature: readConversationTemperatureValue(conversation),
      plugins: asList(conversation.plugins).flatMap((id) => nonBlankText(id) ?? []),
    });
    if (await fileSharing.isAvailable()) {
      const dialogTitle = translate('common.chat.messageActions.downloadConversationPdf');
      await fileSharing.shareFile(uri, { mimeType: PDF_MIME_TYPE, dialogTitle });
      setScreenState({ notice: null });
    } else {
      showNotice(translate('common.chat.messageActions.pdfShareUnavailable'));
    }
  } catch (error) {
    showNotice(failureText(error, translate('common.chat.messageActions.pdfExportFailed')));
  } finally {
    isExporting = false;
  }
}
