import type { WholeReply } from './reply.ts';

const STYLE = `
  :root { color-scheme: light dark; font: 16px/1.5 system-ui, sans-serif }
  body { max-width: 44rem; margin: 2rem auto; padding: 0 1rem }
  button { font: inherit; min-height: 44px; padding: 0 1rem; margin: 0.25rem 0.25rem 0.25rem 0; white-space: nowrap }
  td { padding: 0.25rem 0.5rem; border-top: 1px solid #8884 }
  table { border-collapse: collapse; width: 100% }`;

export function escapeHtml(text: string): string {
  return text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);
}

/** A value as a JavaScript literal that can't end the script element around it. */
export function scriptLiteral(value: unknown): string {
  return JSON.stringify(value).replaceAll('<', '\\u003c');
}

/** `content` is HTML: the caller escapes what it puts there. */
export function htmlPage(title: string, content: string): WholeReply {
  return {
    status: 200,
    headers: { 'Content-Type': 'text/html; charset=utf-8', 'X-Frame-Options': 'DENY' },
    body: `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<link rel="icon" href="data:,">
<title>${escapeHtml(title)}</title>
<style>${STYLE}</style>
<main><h1>${escapeHtml(title)}</h1>${content}</main>
</html>`,
  };
}
