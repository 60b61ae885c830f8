import { test } from '@jest/globals';
import { startSignedIn } from '../support/flows';
import { visitRoutes } from '../support/routes';
import { picture, useAccountInThisLanguage } from './picture';

test('every route', async () => {
  useAccountInThisLanguage();
  await startSignedIn();
  await visitRoutes((route) =>
    picture(`route${route.replace('/(tabs)', '').replaceAll('/', '-').replace('[id]', 'open')}`),
  );
});
