import { expect, test } from '@jest/globals';
import { screen } from '@testing-library/react-native';
import { Directory, File, Paths } from 'expo-file-system';
import type { TestInstance } from 'test-renderer';
import { MEDIA_CACHE_FOLDER } from '@/media/mediaFileCache';
import { DEMO_RUNS } from '../portal/media/seedMedia.ts';
import { SECOND_USER } from '../portal/seed/accounts.ts';
import { layOut } from './layout/arrange';
import { logIn, openChat, send, startSignedIn } from './support/flows';
import { control, device } from './support/host';
import { focus, heightInSight, hideKeyboard } from './support/keyboard';
import { find, findField, settle, tap, until } from './support/phone';

const PNG_SIGNATURE = [0x89, 0x50, 0x4e, 0x47];
const RUN_STATE = /^(Waiting for a free slot|Generating)/;

const isWholeInSight = (view: TestInstance) => heightInSight(view) === layOut().get(view)?.frame.height;

const seesLastPicture = async () => isWholeInSight(await find('Open image fullscreen'));

test("a picture and speech go through the device's file cache, and the next account finds neither", async () => {
  control.patchSettings({ simplifiedChatView: false });
  control.addConversation({ title: 'A poster', messages: ['Draw one', `Here.\n\n[MEDIA:image:${DEMO_RUNS.image}]`] });
  await startSignedIn();
  await openChat('A poster');

  const findPicture = () => screen.container.queryAll((view) => view.type === 'ExpoImage')[0]?.props.source;
  await until(() => expect(findPicture()?.headers?.Authorization).toMatch(/^Bearer /));
  await settle();
  expect(await seesLastPicture()).toBe(true);
  await tap('Open image fullscreen');
  await tap('Share or save image');
  await until(() => expect(Array.from(device.shared[0]?.bytes.subarray(0, 4) ?? [])).toEqual(PNG_SIGNATURE));
  await tap('Close fullscreen');

  // The keyboard leaves less room than the picture takes.
  control.scriptAnswer({
    text: 'Here. <internal_tool>{"tool":"generate_image","prompt":"A slow cat"}</internal_tool>',
  });
  await focus(await findField(/Brimora/));
  await send('Draw a cat');
  await until(() => expect(isWholeInSight(screen.getByText(RUN_STATE))).toBe(true));
  await hideKeyboard();
  control.media.finishRuns();
  await until(() => expect(screen.getAllByRole('button', { name: 'Open image fullscreen' })).toHaveLength(2));
  await settle();
  expect(await seesLastPicture()).toBe(true);

  await tap('Listen');
  await find('Pause');
  const speech = new File(device.sounding ?? '');
  expect(speech.exists).toBe(true);

  await tap('Open navigation menu');
  await tap(/, Settings$/, { hidden: true });
  await tap('Sign out');
  await find('Log in');
  expect({ sounding: device.sounding, isKept: speech.exists }).toEqual({ sounding: undefined, isKept: false });

  const pictures = new Directory(Paths.cache, MEDIA_CACHE_FOLDER);
  expect(pictures.exists).toBe(true);
  await tap('Log in');
  await logIn(SECOND_USER.password, SECOND_USER.email);
  await until(() => expect(pictures.exists).toBe(false));
});
