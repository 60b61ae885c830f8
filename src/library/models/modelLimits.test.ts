import { expect, test } from 'vitest';
import { getEffectiveContextLimit } from './modelLimits';

test.each([
  [undefined, 131_072],
  [{ id: 'auto', tokenLimit: 0 }, 1_048_576],
  [{ id: 'x', tokenLimit: 0 }, 131_072],
  [{ id: 'x', tokenLimit: 9 }, 9],
])('the context of %j is %i', (model, limit) => {
  expect(getEffectiveContextLimit(model)).toBe(limit);
});
