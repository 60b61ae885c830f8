import { createHash } from 'node:crypto';
import { readFileSync, writeFileSync } from 'node:fs';

/**
 * Has an exported page run its own scripts only. Connections and images stay free, since people sign in at any
 * organisation's address. The page of the development server has no policy: live reload evaluates its scripts.
 */
export function addContentPolicy(page: string): void {
  const html = readFileSync(page, 'utf8');
  const hashes = Array.from(html.matchAll(/<script>([^]*?)<\/script>/g), ([, script = '']) => {
    return `'sha256-${createHash('sha256').update(script).digest('base64')}'`;
  });
  const policy = `script-src 'self' ${hashes.join(' ')}; object-src 'none'; base-uri 'none'`;
  const tag = `<meta http-equiv="Content-Security-Policy" content="${policy}" />`;
  writeFileSync(page, html.replace('<head>', `<head>\n    ${tag}`));
}
