import { onSessionEnd } from '@/api/session/sessionCleanup';
import { cacheFiles } from '@/platform/files/cacheFiles';
import { EXPORT_FOLDER } from '@/platform/files/exportFolder';
import { layOutConversation, type ConversationPdfOptions } from './layOutConversation';
import { sanitizeFileName } from './pdfText';

export type ConversationPdfResult = { fileName: string; uri: string };

export const PDF_MIME_TYPE = 'application/pdf';

onSessionEnd(() => cacheFiles.removeFolder(EXPORT_FOLDER));

export async function exportConversationPdf(options: ConversationPdfOptions): Promise<ConversationPdfResult> {
  // The writer is large, and stays out of the first load.
  const { jsPDF } = await import('jspdf');
  const doc = new jsPDF({ orientation: 'portrait', unit: 'mm', format: 'a4', putOnlyUsedFonts: true });
  layOutConversation(doc, options);
  const fileName = sanitizeFileName(options.title);
  const bytes = new Uint8Array(doc.output('arraybuffer'));
  return { fileName, uri: cacheFiles.write(EXPORT_FOLDER, fileName, bytes, PDF_MIME_TYPE) };
}
