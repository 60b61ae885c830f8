import { expect, test } from '@jest/globals';
import { translate } from '@/i18n/translate';
import { startSignedIn } from './support/flows';
import { shows } from './support/phone';
import { visitRoutes } from './support/routes';
import { putStraysIntoEveryList } from './support/strayEntries';

test('every route renders with the data of the demo account, also with malformed entries in its lists', async () => {
  putStraysIntoEveryList();
  await startSignedIn();
  await visitRoutes((route) =>
    expect({ route, failed: shows(translate('common.frame.screenFailed')) }).toEqual({ route, failed: false }),
  );
});
