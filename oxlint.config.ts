import { defineConfig } from 'oxlint';

const KIT_IN_PLACE_OF_REACT_NATIVE = [
  {
    name: 'react-native',
    importNames: ['Pressable'],
    message: 'Take it from "@/ui/press/Pressable", which tells the second tap of a double tap from the first.',
  },
  {
    name: 'react-native',
    importNames: ['Alert', 'Modal'],
    message:
      'Use ModalLayer, ConfirmDialog or AlertDialog. In a browser Modal fights the sheets, and Alert shows nothing.',
  },
];

export default defineConfig({
  plugins: ['typescript', 'react', 'import', 'promise', 'unicorn', 'oxc'],
  jsPlugins: ['./scripts/lint/projectPlugin.ts'],
  categories: { correctness: 'error' },
  env: { browser: true, node: true, es2024: true },
  ignorePatterns: ['dist', '.cache', '.expo', 'expo-env.d.ts'],
  rules: {
    'react/rules-of-hooks': 'error',
    'react/exhaustive-deps': 'error',
    'import/no-cycle': 'error',
    'typescript/no-explicit-any': 'error',
    'typescript/no-floating-promises': 'error',
    'typescript/no-misused-promises': ['error', { checksVoidReturn: { attributes: false } }],
    eqeqeq: ['error', 'always', { null: 'ignore' }],
  },
  overrides: [
    {
      files: ['src/**'],
      rules: {
        'no-console': 'error',
        'no-restricted-imports': ['error', ...KIT_IN_PLACE_OF_REACT_NATIVE],
        'brimora/imports': 'error',
        'brimora/texts': 'error',
        'brimora/tokens': 'error',
      },
    },
    { files: ['src/theme/**', 'src/ui/artwork/**'], rules: { 'brimora/tokens': 'off' } },
    {
      files: ['src/**/*.test.{ts,tsx}', 'src/testing/**'],
      rules: { 'brimora/imports': 'off', 'brimora/texts': 'off', 'brimora/tokens': 'off' },
    },
  ],
});
