/*
 * Answers requests for the portal's fixed catalogue: public configuration, version, models,
 * plugins and grounding sources. The one route that computes something is plugin detection, which
 * matches a message against word rules and reports those whose plugin the client offers.
 */
import { policyFields } from '../account/policies.ts';
import { json, Refusal } from '../http/reply.ts';
import { openRoute, route, type Call } from '../http/route.ts';
import { MODELS } from '../seed/models.ts';
import { GROUNDING_SOURCES, PLUGINS } from '../seed/plugins.ts';

/**
 * The word boundary stands only in front, so "calculator" matches but "research" doesn't count as
 * a search.
 */
const DETECTION_RULES = [
  { id: 'python-calculator', words: /\bcalculat/i, reason: 'The message asks for a calculation' },
  { id: 'email', words: /\be-?mail/i, reason: 'The message is about email' },
  { id: 'websearch', words: /\bsearch/i, reason: 'The message asks for a search' },
];

function detectPlugins({ body: { message, availablePlugins } }: Call) {
  if (typeof message !== 'string' || !Array.isArray(availablePlugins)) {
    throw new Refusal(400, 'Detection needs a "message" and the list "availablePlugins"');
  }
  // Results come in the order of the rules, not of the words in the message. A plugin missing from
  // availablePlugins is dropped even if its words match.
  const found = DETECTION_RULES.filter(({ id, words }) => availablePlugins.includes(id) && words.test(message));
  return json({ detectedPlugins: found.map(({ id, reason }) => ({ id, reason })) });
}

/**
 * The policy fields are spread last, so they win over public configuration fields of the same
 * name.
 */
export const catalogRoutes = [
  openRoute('GET', '/api/config/public', ({ portal }) =>
    json({ ...portal.publicConfig, ...policyFields(portal.faults) }),
  ),
  route('GET', '/api/version', () => json({ version: 'local', commitHash: 'unknown' })),
  route('GET', '/api/models', () => json(MODELS)),
  route('GET', '/api/plugins', () => json({ plugins: PLUGINS })),
  route('POST', '/api/plugins/detect', detectPlugins),
  route('GET', '/api/grounding/sources', () => json(GROUNDING_SOURCES)),
];
