// Mounts the native tree for iOS and Android against the local portal. Unit and component tests run in Vitest.
import android from 'jest-expo/android/jest-preset.js';
import ios from 'jest-expo/ios/jest-preset.js';
import { phones } from './device/support/phones.mjs';

const SCRIPTS = '\\.[jt]sx?$';
const withInlineImports = ([transformer, options]) => [
  transformer,
  { ...options, plugins: ['./device/support/inlineImports.cjs'] },
];

// Jest refuses these three options of the presets inside a project.
const project = ({ watchPlugins: _watch, passWithNoTests: _pass, maxWorkers: _workers, ...preset }) => ({
  ...preset,
  globals: { phone: phones[preset.haste.defaultPlatform].phone },
  roots: ['<rootDir>/device', '<rootDir>/src'],
  testMatch: ['<rootDir>/device/*.device.ts'],
  testEnvironment: '<rootDir>/device/support/environment.mjs',
  resolver: 'react-native-reanimated/jest/resolver.js',
  setupFiles: [
    ...preset.setupFiles,
    'react-native-gesture-handler/jestSetup.js',
    ...['engine', 'phone', 'network', 'modules', 'media', 'views'].map((name) => `<rootDir>/device/fakes/${name}.js`),
  ],
  setupFilesAfterEnv: [...(preset.setupFilesAfterEnv ?? []), '<rootDir>/device/support/failOnErrors.ts'],
  transform: { ...preset.transform, [SCRIPTS]: withInlineImports(preset.transform[SCRIPTS]) },
  // Left to itself Jest takes the PDF writer's build for Node, which a phone never gets.
  moduleNameMapper: { ...preset.moduleNameMapper, '^jspdf$': 'jspdf/dist/jspdf.es.min.js' },
  cacheDirectory: '<rootDir>/.cache/jest',
  transformIgnorePatterns: [
    '/node_modules/(?!react-native|@react-native|expo|@expo|standard-navigation|@gorhom|@legendapp|jspdf|fast-png|iobuffer|markdown-it-cjk|get-east)',
    ...preset.transformIgnorePatterns.slice(1),
  ],
});

// Without `forceExit`, the query cache's timers keep Jest alive for five minutes.
export default { projects: [ios, android].map(project), testTimeout: 240_000, forceExit: true, maxWorkers: '50%' };
