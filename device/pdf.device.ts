import { expect, test } from '@jest/globals';
import { File } from 'expo-file-system';
import { exportConversationPdf } from '@/chat/export/exportConversationPdf';

test("the PDF writer loads and writes with a phone's globals", async () => {
  const { uri } = await exportConversationPdf({ title: 'Grüße', messages: [{ role: 'user', content: 'Öl für 3 €' }] });
  const bytes = await new File(uri).bytes();
  expect(String.fromCharCode(...bytes.subarray(0, 5))).toBe('%PDF-');
});
