import { expect, test } from '@jest/globals';
import { screen } from '@testing-library/react-native';
import { Directory, File, Paths } from 'expo-file-system';
import { MEDIA_CACHE_FOLDER } from '@/media/mediaFileCache';
import { DEMO_RUNS } from '../portal/media/seedMedia.ts';
import { SECOND_USER } from '../portal/seed/accounts.ts';
import { layOut } from './layout/arrange';
import { logIn, openChat, send, startSignedIn } from './support/flows';
import { control, device } from './support/host';
import { heightInSight } from './support/keyboard';
import { find, settle, tap, until } from './support/phone';

const PNG_SIGNATURE = [0x89, 0x50, 0x4e, 0x47];

async function seesLastPicture(): Promise<boolean> {
  const picture = await find('Open image fullscreen');
  return heightInSight(picture) === layOut().get(picture)!.frame.height;
}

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

  await send('A picture of a cat');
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
