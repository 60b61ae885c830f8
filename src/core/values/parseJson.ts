const TOKEN = /[{}[\]]|"[^"\\]*(?:\\.[^"\\]*)*"|[^\s{}[\],:"]+/g;

function toRecord(keysAndValues: unknown[]): unknown {
  const entries: [string, unknown][] = [];
  for (let index = 0; index < keysAndValues.length; index += 2) {
    entries.push([String(keysAndValues[index]), keysAndValues[index + 1]]);
  }
  return Object.fromEntries(entries);
}

/** Parses without recursion. It checks brackets and values, but not the commas and colons between them. */
function parseDeepJson(text: string): unknown {
  const open: unknown[][] = [[]];
  for (const [token] of text.matchAll(TOKEN)) {
    if (token === '[' || token === '{') {
      open.push([]);
    } else if (token === ']' || token === '}') {
      const items = open.pop() ?? [];
      open.at(-1)?.push(token === ']' ? items : toRecord(items));
    } else {
      open.at(-1)?.push(JSON.parse(token));
    }
  }
  if (open.length !== 1 || open[0]?.length !== 1) throw new SyntaxError('The JSON text is incomplete.');
  return open[0][0];
}

/**
 * Returns what `JSON.parse` returns, at any depth. The phones' engine throws from 512 levels on, and a stored
 * conversation nests two levels for each message.
 */
export function requireJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch (error) {
    if (error instanceof RangeError) return parseDeepJson(text);
    throw error;
  }
}

/** The parsed value, or `undefined` (which JSON can't express) for a text that isn't JSON. */
export function parseJson(text: string): unknown {
  try {
    return requireJson(text);
  } catch {
    return undefined;
  }
}
