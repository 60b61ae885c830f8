// Takes away what the phones' JavaScript engine lacks, so that using it fails here too.
const KEPT_OF_INTL = ['Collator', 'DateTimeFormat', 'NumberFormat', 'getCanonicalLocales'];
const MAX_JSON_DEPTH = 512;

for (const name of Object.getOwnPropertyNames(Intl)) if (!KEPT_OF_INTL.includes(name)) delete Intl[name];
delete globalThis.crypto;
delete Array.prototype.toSorted;
delete Array.fromAsync;

const UNREADABLE_DATE = /^\d+\/|^[A-Z][a-z]+ \d+,/;
const { parse } = Date;
Date.parse = (text) => (UNREADABLE_DATE.test(text) ? Number.NaN : parse(text));
globalThis.Date = new Proxy(Date, {
  construct: (target, args, newTarget) =>
    Reflect.construct(target, typeof args[0] === 'string' ? [target.parse(args[0])] : args, newTarget),
});

function assertShallow(text) {
  if (text === undefined || text.length < 2 * MAX_JSON_DEPTH) return;
  let depth = 0;
  let isInString = false;
  for (let index = 0; index < text.length; index++) {
    const sign = text[index];
    if (sign === '\\') index++;
    else if (sign === '"') isInString = !isInString;
    else if (!isInString && (sign === '[' || sign === '{')) depth++;
    else if (!isInString && (sign === ']' || sign === '}')) depth--;
    if (depth >= MAX_JSON_DEPTH) throw new RangeError('Maximum nesting level in JSON exceeded');
  }
}

const { parse: parseJson, stringify } = JSON;
JSON.parse = (text, reviver) => {
  assertShallow(String(text));
  return parseJson(text, reviver);
};
JSON.stringify = (...args) => {
  const text = stringify(...args);
  assertShallow(text);
  return text;
};

globalThis.FormData = require('react-native/Libraries/Network/FormData').default;
jest.requireActual('expo/src/winter/FormData').installFormDataPatch(FormData);
globalThis.AbortController = require('react-native/src/private/webapis/dom/abort-api/AbortController').AbortController;
globalThis.AbortSignal = require('react-native/src/private/webapis/dom/abort-api/AbortSignal').AbortSignal_public;
globalThis.requestAnimationFrame = (callback) => setTimeout(() => callback(performance.now()), 16);
