import { expect, test } from 'vitest';
import { judgeImport } from './importRules.ts';
import { judgeUse } from './restricted.ts';

test.each([
  ['core/a/x.ts', '@/platform/log', 'core imports only core'],
  ['core/a/x.ts', 'react', 'pure rules'],
  ['core/a/x.ts', '@/library/a/y', 'no screen calls'],
  ['library/a/x.ts', '@/api/queryKeys', 'library imports only'],
  ['ui/X.tsx', '@/api/apiRequest', 'ui imports only'],
  ['api/x.ts', '@/i18n/translate', 'api imports only'],
  ['auth/x.ts', '@/chat/ChatScreen', 'auth imports only'],
  ['composer/x.ts', '@/chat/ChatScreen', 'composer imports only'],
  ['chat/x.ts', '@/composer/uploads/upload', 'are internal'],
  ['chat/send/x.ts', '../../frame/RootLayout', 'in place of "../"'],
  ['chat/x.ts', 'expo-secure-store', 'its seam'],
  ['chat/X.tsx', '@tabler/icons-react-native/IconX', '@/ui/icons'],
  ['ui/icons.ts', '@tabler/icons-react-native', '5 MB'],
  ['chat/X.tsx', 'react-native-reanimated', '".web" twin'],
  ['routes/x.tsx', '@/settings/screens', 'lazyScreens'],
  ['attic/x.ts', './y', 'not a known layer'],
])('%s may not import %s', (file, source, advice) => {
  expect(judgeImport(file, source)).toContain(advice);
});

test.each([
  ['chat/x.ts', '@/composer/ChatComposer'],
  ['chat/x.ts', '@/chat/send/executeSend'],
  ['core/a/x.ts', 'js-yaml'],
  ['platform/a/a.ts', 'expo-secure-store'],
  ['ui/icons.ts', '@tabler/icons-react-native/IconX'],
  ['ui/sheets/SheetGrip.tsx', 'react-native-gesture-handler'],
])('%s may import %s', (file, source) => {
  expect(judgeImport(file, source)).toBeUndefined();
});

test('only some files may use what has a trap in it', () => {
  expect(judgeUse('chat/x.ts', 'router.back')).toContain('Use goBackOr');
  expect(judgeUse('state/goBackOr.web.ts', 'router.back')).toBeUndefined();
});
