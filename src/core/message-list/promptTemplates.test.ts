import { expect, test } from 'vitest';
import { PROMPT_TEMPLATES } from './promptTemplates';

test.each([
  ['code', 324],
  ['explain', 341],
  ['creative', 434],
] as const)('the %s template is an instruction, a lead-in and a placeholder, %i characters in all', (key, length) => {
  expect(PROMPT_TEMPLATES[key]).toMatch(/^.+\.\n\n.+: \n\n\[.+ e\.g\., ".+"\]$/);
  expect(PROMPT_TEMPLATES[key]).toHaveLength(length);
});
