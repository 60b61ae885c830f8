// Draws the native screens. The names of the windows are those of the pictures that a browser takes.
import { fileURLToPath } from 'node:url';
import journeys from '../../jest.config.mjs';
import { phones } from '../support/phones.mjs';

const ROOT = fileURLToPath(new URL('../..', import.meta.url));

const windows = ({ phone, small, sideways }) => ({
  'phone-light-en': phone,
  'phone-dark-de': { ...phone, colorScheme: 'dark', language: 'de-DE' },
  'small-large-text-de': { ...small, language: 'de-DE' },
  'sideways-en': sideways,
});

const projects = journeys.projects.flatMap((project) => {
  const os = project.haste.defaultPlatform;
  return Object.entries(windows(phones[os])).map(([name, phone]) => ({
    ...project,
    rootDir: ROOT,
    displayName: `${os}-${name}`,
    globals: { phone: { ...phone, name: `${os}-${name}` } },
    testMatch: ['<rootDir>/device/look/*.look.ts'],
  }));
});

export default { ...journeys, rootDir: ROOT, projects, testTimeout: 900_000, passWithNoTests: true };
