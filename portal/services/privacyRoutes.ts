/*
 * Serves the privacy check and the consent settings. checkText runs a text through the detectors
 * one after another and returns what they found with numbered placeholders; it stores nothing.
 * Consents are kept as a single record per account under the key "account", which changeConsent
 * rebuilds and writes back whole.
 */
import { json, Refusal } from '../http/reply.ts';
import { requireOneOf, requireText, route, type SignedInCall } from '../http/route.ts';
import { recordOrEmpty } from '../values.ts';

/**
 * The order counts, because each detector sees only what the earlier ones left. Every pattern
 * needs the g flag: without it, match would return just the first hit with its groups, and replace
 * would take out just one.
 */
const DETECTORS = [
  { type: 'EMAIL', option: 'detect_pii', pattern: /[\p{L}\d._%+-]{1,64}@[\p{L}\d-]+(?:\.[\p{L}\d-]+)+/gu },
  { type: 'IBAN', option: 'detect_pii', pattern: /\b[A-Z]{2}\d{2}(?: ?[A-Z\d]{4}){3,7}(?: ?\d{1,3})?\b/g },
  { type: 'PHONE', option: 'detect_pii', pattern: /(?:\+|\b0)\d[\d /-]{6,16}\d\b/g },
  { type: 'BIAS', option: 'detect_biases', pattern: /\b(?:chairman|manpower|mankind)\b/gi },
];

function checkText({ body }: SignedInCall) {
  if (typeof body.text !== 'string') throw new Refusal(400, '"text" must be a text');
  const startedAt = performance.now();
  const options = recordOrEmpty(body.options);
  const entities: { text: string; replacementId: string; type: string; source: string }[] = [];
  let rest = body.text;
  for (const { type, option, pattern } of DETECTORS) {
    // Only an explicit false switches a detector off; a missing option leaves it on.
    if (options[option] === false) continue;
    // Repeats of the same text share one entity, and numbering restarts for each type, as in
    // EMAIL_1, EMAIL_2, PHONE_1. The comparison is exact, so "Mankind" and "mankind" count as two.
    // With no hit, match returns null, which makes an empty set.
    for (const [index, text] of [...new Set(rest.match(pattern))].entries()) {
      entities.push({ text, replacementId: `${type}_${index + 1}`, type, source: 'pattern' });
    }
    // Taken out, so that the digits of an account number aren't found again as a phone number.
    rest = rest.replace(pattern, '#');
  }
  const types = [...new Set(entities.map(({ type }) => type))];
  const processingTimeMs = Math.ceil(performance.now() - startedAt);
  return json({ entities, metadata: { entitiesDetected: entities.length, types, processingTimeMs } });
}

const LANGUAGE_PACKS = {
  en: { name: 'English' },
  de: { name: 'Deutsch' },
  fr: { name: 'Français' },
  ja: { name: 'Japanese' },
};

function changeConsent({ data, body }: SignedInCall) {
  const action = requireOneOf(body, 'action', ['grant', 'revoke', 'reset_all']);
  // Works on a copy, so the stored record stays untouched if a later field is refused.
  const consents = action === 'reset_all' ? {} : { ...data.records.consents.get('account') };
  if (action !== 'reset_all') {
    const consent = { granted: action === 'grant' };
    const feature = requireOneOf(body, 'feature', ['grounding', 'image_generation', 'plugin']);
    if (feature === 'plugin') {
      consents.external_plugins = {
        ...recordOrEmpty(consents.external_plugins),
        [requireText(body, 'pluginId')]: consent,
      };
    } else {
      // Grounding is stored under a longer key than the one the client sends, while
      // image_generation keeps its name.
      consents[feature === 'grounding' ? 'grounding_external_search' : feature] = consent;
    }
  }
  data.records.consents.set('account', consents);
  return json({ success: true });
}

export const privacyRoutes = [
  route('POST', '/api/orvane/encrypt', checkText),
  route('GET', '/api/orvane-patterns/languages', () => json({ languages: LANGUAGE_PACKS })),
  route('GET', '/api/privacy/consent', ({ data }) => json(data.records.consents.get('account') ?? {})),
  route('POST', '/api/privacy/consent', changeConsent),
];
