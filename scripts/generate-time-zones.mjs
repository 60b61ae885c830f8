// Writes the list of time zones for the phones, whose engine has none. Run it after an update of the library:
//   node scripts/generate-time-zones.mjs && npm run format
import { writeFileSync } from 'node:fs';
import { supportedValuesOf } from '@formatjs/intl-supportedvaluesof';

writeFileSync(
  new URL('../src/platform/intl/timeZones.ts', import.meta.url),
  `// Written by scripts/generate-time-zones.mjs. Don't edit.

export const TIME_ZONES: readonly string[] = ${JSON.stringify(supportedValuesOf('timeZone'))};
`,
);
