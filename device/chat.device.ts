import { expect, test } from '@jest/globals';
import { File, Paths } from 'expo-file-system';
import { send, startSignedIn } from './support/flows';
import { control, device } from './support/host';
import { find, see, setAppState, settle, tap, until } from './support/phone';

const FIRST_HALF = 'Grüße aus Köln 👋🏽';

test('a message with a file is answered in umlauts and emoji, across the background', async () => {
  await startSignedIn();

  const file = new File(Paths.cache, 'copy-1.txt');
  await file.write('Öl und Äpfel');
  device.pickedDocuments = [{ uri: file.uri, name: 'Einkauf.txt', mimeType: 'text/plain', size: 14 }];
  await tap('Open chat settings');
  await settle();
  await tap(/^Files/);
  await see('Einkauf.txt');
  await settle();

  control.scriptAnswer({
    text: `${FIRST_HALF} und tschüß 🎉 [Köln](https://example.org)`,
    holdAfter: FIRST_HALF.length,
  });
  await send('Was fehlt?');
  await see(new RegExp(FIRST_HALF));
  const [request] = control.requests({ method: 'POST', path: '/api/chat' });
  expect(JSON.stringify(request?.body)).toContain('Öl und Äpfel');

  await setAppState('background');
  await until(() => expect(control.openStreams()).toBe(0));
  await setAppState('active');
  control.releaseAnswers();
  await see(`${FIRST_HALF} und tschüß 🎉 Köln`);

  // A screen reader reaches nothing inside a view that is itself one element.
  const link = await find('Köln', { role: 'link' });
  for (let view = link.parent; view; view = view.parent) {
    if (view.type === 'View') expect(view.props.accessible).not.toBe(true);
  }
});
