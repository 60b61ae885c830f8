import type { FaultRule } from './FaultRule.ts';

const NOTES = { method: 'GET', path: '/api/knowledgebase/entries' };
const NOTE_SAVE = { method: 'PATCH', path: '/api/knowledgebase/entries/*' };
const CATALOG = { path: '/api/solution-hub/catalog' };

function fault(does: string, rule: FaultRule) {
  return { does, rules: [rule] };
}

const refused = (status: number, error: string) => ({ status, body: { error } });

export const workspaceFaults = {
  'notes-500': fault('The notes answer 500', { ...NOTES, ...refused(500, 'The knowledge base is unavailable') }),
  'notes-slow': fault('Reading the notes takes 3 s', { ...NOTES, delayMs: 3000 }),
  'note-save-slow': fault('Saving a note takes 2 s', { ...NOTE_SAVE, delayMs: 2000 }),
  'agents-500': fault('The agents answer 500', {
    path: '/api/storage?type=agent',
    ...refused(500, 'The agents are unavailable'),
  }),
  'review-refused': fault('A review request answers 409', {
    path: '/api/team/tool/execute',
    ...refused(409, 'A review is already running'),
  }),
  'solutions-403': fault('The solution catalog answers 403', { ...CATALOG, ...refused(403, 'Forbidden') }),
  'solutions-500': fault('The solution catalog answers 500', {
    ...CATALOG,
    ...refused(500, 'The catalog is unavailable'),
  }),
};
