import { expect, test } from 'vitest';
import { shouldRetrySaveVerification } from './shouldRetrySaveVerification';

test.each([
  [{ explicitSaveFailure: true, httpStatus: 401 }, 'failed'],
  [{ httpStatus: 401 }, 'auth_failed'],
  [{ httpStatus: 200, responseOk: true, status: 'completed', saved: true }, 'verified'],
  [{ httpStatus: 200, responseOk: true, status: 'completed', saved: 'true' }, 'retry'],
  [{ httpStatus: 404 }, 'retry'],
  [{}, 'retry'],
  [{ httpStatus: 409 }, 'failed'],
])('a save check %j is %s', (check, decision) => expect(shouldRetrySaveVerification(check)).toBe(decision));
