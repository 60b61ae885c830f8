import { defineConfig } from 'oxlint';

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
        'brimora/imports': 'error',
        'brimora/restricted': 'error',
        'brimora/texts': 'error',
        'brimora/tokens': 'error',
      },
    },
    { files: ['src/theme/**', 'src/ui/artwork/**'], rules: { 'brimora/tokens': 'off' } },
    {
      files: ['src/**/*.test.{ts,tsx}', 'src/testing/**'],
      rules: { 'brimora/imports': 'off', 'brimora/restricted': 'off', 'brimora/texts': 'off', 'brimora/tokens': 'off' },
    },
  ],
});
