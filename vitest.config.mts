import { globSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url));
const extensions = ['.web.tsx', '.web.ts', '.web.mjs', '.web.js', '.tsx', '.ts', '.mjs', '.js', '.jsx', '.json'];
const mainFields = ['browser', 'module', 'main'];

// Component tests run on react-native-web in happy-dom. Libraries written for Metro (JSX in .js files,
// extensionless imports, images) are bundled once by Vite's optimizer; list each here that a component imports.
const bundled = [
  'react',
  'react/jsx-dev-runtime',
  'react-dom',
  'react-dom/client',
  'react-native-web',
  '@testing-library/react',
  'react-native-safe-area-context',
  'react-native-svg',
  '@legendapp/list/react-native',
  'markdown-it',
  '@tanstack/react-query',
  'zustand',
  'zustand/react/shallow',
  'expo-router',
  'expo-router/drawer',
];

// Every platform seam that has a fake gets it in place of the real thing.
const fakes = globSync('*/*.fake.ts', { cwd: here('./src/platform') }).map((file) => ({
  find: new RegExp(`^@/platform/${file.replace('.fake.ts', '').replace('\\', '/')}$`),
  replacement: here(`./src/platform/${file}`),
}));

export default defineConfig({
  define: { __DEV__: 'false', 'process.env.EXPO_OS': '"web"', 'process.env.NODE_ENV': '"test"' },
  resolve: {
    alias: [
      { find: /^react-native$/, replacement: 'react-native-web' },
      { find: /^@react-native\/assets-registry\/registry$/, replacement: here('./scripts/stubs/assets-registry.cjs') },
      ...fakes,
      { find: /^@\//, replacement: here('./src/') },
    ],
    extensions,
    mainFields,
  },
  test: {
    setupFiles: ['src/testing/setup.ts'],
    testTimeout: 20_000,
    projects: [
      { extends: true, test: { name: 'unit', include: ['{src,portal,scripts}/**/*.test.ts'], environment: 'node' } },
      {
        extends: true,
        test: {
          name: 'component',
          include: ['src/**/*.test.tsx'],
          environment: 'happy-dom',
          setupFiles: ['src/testing/setupComponents.ts'],
          server: { deps: { inline: [/@tabler/] } },
          deps: {
            optimizer: {
              client: {
                enabled: true,
                include: bundled,
                rolldownOptions: {
                  shimMissingExports: true,
                  resolve: { extensions, mainFields },
                  moduleTypes: { '.js': 'jsx', '.png': 'dataurl', '.ttf': 'empty' },
                },
              },
            },
          },
        },
      },
    ],
  },
});
