import { expect, test } from 'vitest';
import { draftLauncherFingerprint, resolveParkedDraftLauncherUiRestore } from './launcherRestore';

const model = { id: 'a', name: 'A' };
const multi = { chatMode: 'multi', activeModels: [{ ...model, prompt: 'p' }, { id: 'b' }], composerModelId: ' ' };

test('a launcher is restored only for an empty draft, with its feature on and the models known', () => {
  const input = { isDraft: true, messageCount: 0, launcher: multi, availableModels: [{ ...model, name: 'New' }] };
  expect(resolveParkedDraftLauncherUiRestore(input)).toMatchObject({
    activeModels: [{ name: 'New' }],
    composerEnabled: false,
  });
  for (const obstacle of [{ messageCount: 1 }, { multiModelFeatureEnabled: false }, { availableModels: [] }]) {
    expect(resolveParkedDraftLauncherUiRestore({ ...input, ...obstacle })).toBeNull();
  }
});

test('a launcher for a single model has the plain fingerprint', () => {
  expect(draftLauncherFingerprint({ chatMode: 'single' })).toBe('single');
});
