export type JsonScan = { depth: number; inString: boolean; escaped: boolean };

const START: JsonScan = { depth: 0, inString: false, escaped: false };

/** Goes on from an earlier scan, so that a text that keeps growing is read only once. */
export function scanJson(text: string, from: JsonScan = START): JsonScan {
  let { depth, inString, escaped } = from;
  for (let at = 0; at < text.length; at += 1) {
    const character = text[at];
    if (escaped) escaped = false;
    else if (character === '"') inString = !inString;
    else if (inString) escaped = character === '\\';
    else if (character === '{' || character === '[') depth += 1;
    else if (character === '}' || character === ']') depth -= 1;
  }
  return { depth, inString, escaped };
}

export const isScanClosed = ({ depth, inString }: JsonScan) => depth === 0 && !inString;
