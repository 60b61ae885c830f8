/** Who may import whom; `docs/architecture.md` explains why. */

import { existsSync } from 'node:fs';

/** From the top down: each may import those below it. */
const FEATURES = [
  'workspace',
  'settings',
  'chat',
  'chat-list',
  'chat-settings',
  'folders',
  'mentions',
  'messages',
  'composer',
  'tools',
  'speech',
  'media-studio',
];

const CORE = ['core'];
const PLATFORM = ['platform', ...CORE];
const KIT = ['ui', 'theme', 'i18n', ...PLATFORM];
const STATE = ['state', 'api', ...KIT];
const AUTH = ['auth', ...STATE];
const MEDIA = ['media', ...STATE];
const BELOW_FEATURES = ['media', ...AUTH];
const FEATURE = [...FEATURES, ...BELOW_FEATURES];

const MAY_IMPORT: Record<string, string[]> = {
  core: CORE,
  library: ['library', ...CORE],
  platform: PLATFORM,
  theme: ['theme', ...PLATFORM],
  i18n: ['i18n', ...PLATFORM],
  ui: KIT,
  api: ['api', ...PLATFORM],
  state: STATE,
  auth: AUTH,
  media: MEDIA,
  ...Object.fromEntries(FEATURES.map((feature, place) => [feature, [...FEATURES.slice(place), ...BELOW_FEATURES]])),
  frame: ['frame', ...FEATURE],
  routes: ['frame', ...FEATURE],
  types: [],
};

const ICON_SET = '@tabler/icons-react-native';
const VIEW_PACKAGES = /^(react|expo|zustand|@expo|@react-native|@tanstack)/;
const HEAVY_PACKAGES = /^react-native-(gesture-handler|reanimated|worklets)$/;
const DEVICE_PACKAGES =
  /^(expo\/fetch|@react-native-async-storage\/|expo-(secure-store|web-browser|clipboard|haptics|localization|crypto|constants|file-system|document-picker|image-picker|image-manipulator|image|audio|video|sharing|local-authentication)\b)/;

function judgePackage(file: string, layer: string, source: string): string | undefined {
  if (source === ICON_SET || (source.startsWith(ICON_SET) && file !== 'ui/icons.ts')) {
    return 'Import icons from "@/ui/icons", and add single ones there: the whole set weighs 5 MB.';
  }
  if ((layer === 'core' || layer === 'library') && VIEW_PACKAGES.test(source)) {
    return `${layer} holds pure rules. Take what you need as an argument, and keep the effect in the caller.`;
  }
  const browserTwin = file.replace(/(\.\w+)?(?=\.tsx?$)/, '.web');
  if (HEAVY_PACKAGES.test(source) && (browserTwin === file || !existsSync(`src/${browserTwin}`))) {
    return 'This would add a megabyte to the web app: give the file a ".web" twin.';
  }
  if (layer !== 'platform' && DEVICE_PACKAGES.test(source)) {
    return 'This differs between a device and a browser: use its seam in "@/platform/…".';
  }
  return undefined;
}

/** What is wrong with `file` (its path below `src/`) importing `source`, and what to write instead. */
export function judgeImport(file: string, source: string): string | undefined {
  const [layer = ''] = file.split('/');
  const allowed = MAY_IMPORT[layer];
  if (!allowed) return `"src/${layer}" is not a known layer: add it to scripts/lint/importRules.ts.`;

  // Pictures and fonts live outside src/, where "@/" doesn't reach.
  if (source.startsWith('../') && !source.includes('/assets/')) return 'Write "@/layer/…" in place of "../".';
  if (!source.startsWith('@/')) return judgePackage(file, layer, source);

  const [target = '', ...path] = source.slice(2).split('/');
  if (target === 'library' && layer !== 'library') {
    return 'library holds rules that no screen calls. Move the rule to core now that it has a caller.';
  }
  if (layer === 'routes' && FEATURES.includes(target)) {
    return 'List the screen in its section\'s "screens.ts" and take it from "@/frame/lazyScreens".';
  }
  if (!allowed.includes(target)) {
    return `${layer} imports only ${allowed.join(', ')}. Move the code down, or let ${target} hand it in or register it.`;
  }
  if (target !== layer && FEATURES.includes(target) && path.length > 1) {
    return `The subfolders of ${target} are internal. Import a screen, sheet or hook from the top of "@/${target}/".`;
  }
  return undefined;
}
