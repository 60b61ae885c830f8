import { test } from '@jest/globals';
import { act } from '@testing-library/react-native';
import { router } from 'expo-router';
import { translate as t } from '@/i18n/translate';
import { startSignedIn } from '../support/flows';
import { focus, hideKeyboard } from '../support/keyboard';
import { closeLayers, findField, settle, tap } from '../support/phone';
import { picture, useAccountInThisLanguage } from './picture';

test('the studio', async () => {
  useAccountInThisLanguage();
  await startSignedIn();
  await act(() => router.push('/studio'));
  await picture('studio-images');
  await focus(await findField(t('common.mediaStudio.promptPlaceholder.image')));
  await picture('studio-images-keyboard');
  await hideKeyboard();

  await act(() => router.push('/media/library?type=image'));
  await picture('studio-library');
  await tap('Tuscan hills');
  await picture('studio-image');
  await tap(t('common.mediaStudio.detail.renameShort'));
  await settle();
  await picture('studio-rename');
  await focus(await findField(/./));
  await picture('studio-rename-keyboard');
  await hideKeyboard();
  await closeLayers();
});
