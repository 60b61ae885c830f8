import { test } from '@jest/globals';
import { act } from '@testing-library/react-native';
import { type Href, router } from 'expo-router';
import { DEMO_NOTES } from '../../portal/seed/seedNotes.ts';
import { startSignedIn } from '../support/flows';
import { focus, hideKeyboard } from '../support/keyboard';
import { findField, settle } from '../support/phone';
import { picture, useAccountInThisLanguage } from './picture';

/** Pages with fields, by the name of the picture. The last field takes the focus. */
const PAGES: Record<string, string> = {
  'form-bug-report': '/settings/bug-report',
  'form-delete-account': '/settings/delete-account',
  'form-timezone': '/settings/timezone',
  'form-note': `/knowledgebase/${DEMO_NOTES.personal}`,
  'form-collections': '/media/collections',
};

test('pages with the keyboard', async () => {
  useAccountInThisLanguage();
  await startSignedIn();
  for (const [name, address] of Object.entries(PAGES)) {
    await act(() => router.push(address as Href));
    await settle();
    await focus(await findField(/./));
    await picture(`${name}-keyboard`);
    await hideKeyboard();
    await act(() => router.dismissAll());
  }
});
