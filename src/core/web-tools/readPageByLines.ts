import { sanitizeWebgetFetchError, UNABLE_TO_FETCH_TITLE, type WebgetPage } from './webgetPage';

const BLOCK_OUTPUT_HEADER = /^[ \t]*output:[^\n]*[|>][ \t]*\r?\n/m;

function unquote(value: string): string {
  const isQuoted = value.length > 1 && /^["']/.test(value) && value.endsWith(value.charAt(0));
  if (!isQuoted) return value;
  return value.slice(1, -1).replaceAll('\\n', '\n').replaceAll('\\r', '\r').replaceAll('\\t', '\t');
}

function lineValue(yaml: string, key: string): string {
  const value = new RegExp(`^[ \\t]*${key}:[ \\t]*(\\S.*)`, 'm').exec(yaml)?.[1];
  return unquote(value?.trim() ?? '');
}

function outputText(yaml: string): string {
  const header = BLOCK_OUTPUT_HEADER.exec(yaml);
  if (!header) return lineValue(yaml, 'output');

  const [block = ''] = yaml.slice(header.index + header[0].length).split(/^(?=\S)/m, 1);
  if (/^\S/.test(block)) return '';
  return block.replace(/^[ \t]+/gm, '').trim();
}

function statusCode(yaml: string): number | undefined {
  const digits = /^[ \t]*statusCode:[ \t]*(\d+)/m.exec(yaml) ?? /^[ \t]*status_code:[ \t]*(\d+)/m.exec(yaml);
  return digits ? Number(digits[1]) : undefined;
}

/** The last resort for YAML that the reader rejects: at most one page, picked up line by line. */
export function readPageByLines(yaml: string): WebgetPage[] {
  const url = lineValue(yaml, 'url');
  if (!url) return [];

  const text = lineValue(yaml, 'text') || outputText(yaml);
  if (!text) {
    const error = sanitizeWebgetFetchError(lineValue(yaml, 'error'));
    return error ? [{ url, text: error, title: UNABLE_TO_FETCH_TITLE, isFetchError: true }] : [];
  }

  const title = lineValue(yaml, 'title');
  const status = statusCode(yaml);
  return [{ url, text, ...(title && { title }), ...(status !== undefined && { statusCode: status }) }];
}
