import { expect, test } from '@jest/globals';
import { screen } from '@testing-library/react-native';
import { Directory, File, Paths } from 'expo-file-system';
import { Platform } from 'react-native';
import type { TestInstance } from 'test-renderer';
import { layOut } from './layout/arrange';
import { send, startSignedIn } from './support/flows';
import { control, device, phone } from './support/host';
import { find, see, setAppState, settle, tap, until } from './support/phone';

const FIRST_HALF = 'Grüße aus Köln 👋🏽';
const PARAGRAPH = 'A sentence. '.repeat(40).trim();
const CODE = 'boil(); '.repeat(100).trim();
const LONG_ANSWER = `# Plan

${PARAGRAPH}

3. Buy **eggs**
   - six
4. Boil

| Egg | Minutes |
|---|---|
| soft | 6 |

\`\`\`js
${CODE}
\`\`\`

> Enjoy`;

/** An iPhone paints nothing of a text with more pixels along one side. */
const MOST_PAINTED_PIXELS = 16_384;

const textOf = (view: TestInstance): string =>
  view.children.map((child) => (typeof child === 'string' ? child : textOf(child))).join('');

/** What a screen reader says at each step through a view. */
function spokenSteps(view: TestInstance): string[] {
  const { accessible, accessibilityElementsHidden, ...props } = view.props;
  if (accessibilityElementsHidden || props['aria-hidden']) return [];
  if (accessible || view.type === 'Text') return [props.accessibilityLabel ?? props['aria-label'] ?? textOf(view)];
  return view.children.flatMap((child) => (typeof child === 'string' ? [] : spokenSteps(child)));
}

test('an answer about a file, with umlauts and emoji, goes on after a look at another app; a screen reader reads a long one in steps', async () => {
  const lastRunsPhotos = new Directory(Paths.cache, 'ImagePicker');
  lastRunsPhotos.create();
  await startSignedIn();
  expect(lastRunsPhotos.exists).toBe(false);

  const file = new File(Paths.cache, 'copy-1.txt');
  await file.write('Öl und Äpfel');
  device.pickedDocuments = [{ uri: file.uri, name: 'Einkauf.txt', mimeType: 'text/plain', size: 14 }];
  await tap('Open chat settings');
  await settle();
  await tap(/^Files/);
  await see('Einkauf.txt');
  await settle();
  device.photo = file.uri;
  await tap('Open chat settings');
  await settle();
  await tap(/^Photos/);
  await see('IMG_1.jpg');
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

  control.scriptAnswer({ text: LONG_ANSWER, holdAfter: 300 });
  await send('How?\n'.repeat(300));
  await see('Plan');
  const heading = screen.getByText('Plan');
  const answer = () => screen.getAllByLabelText('Answer from Brimora').at(-1)!;
  expect(spokenSteps(answer())).toHaveLength(1);
  control.releaseAnswers();
  await see('Enjoy');
  expect(spokenSteps(answer()).slice(0, 9)).toEqual([
    'Answer from Brimora: Plan',
    PARAGRAPH,
    '3. Buy eggs',
    '◦ six',
    '4. Boil',
    'Egg, Minutes',
    'soft, 6',
    CODE,
    'Enjoy',
  ]);
  if (Platform.OS === 'ios') {
    const texts = Array.from(layOut().values()).filter(({ type }) => type === 'Text');
    const sides = texts.flatMap(({ frame }) => [frame.width, frame.height]);
    expect(Math.max(...sides) * phone.scale).toBeLessThanOrEqual(MOST_PAINTED_PIXELS);
  }
  // It is still the same view, so nobody loses their place or a selection while the answer grows.
  expect(screen.getByText('Plan') === heading).toBe(true);
});
