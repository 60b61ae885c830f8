import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { getDefaultConfig } from 'expo/metro-config';

const config = getDefaultConfig(import.meta.dirname);

// On the web the app's configuration is written into a library's file, which Metro would take from its cache
// although a setting has changed.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
config.cacheVersion = createHash('sha256')
  .update(JSON.stringify(settings))
  .update(readFileSync(new URL('app.config.ts', import.meta.url)))
  .digest('hex');

// Exports and test results change all the time and hold no sources.
config.resolver.blockList = [config.resolver.blockList, /[/\\](\.cache|\.portal-data)[/\\]/].flat();

// The PDF writer imports these only to convert HTML and SVG, which the app never asks of it.
const UNUSED_BY_THE_PDF_WRITER = new Set(['html2canvas', 'canvg', 'dompurify']);

config.resolver.resolveRequest = (context, moduleName, platform) => {
  if ((platform === 'android' || platform === 'ios') && !process.env.EXPO_PUBLIC_PORTAL_URL?.trim()) {
    throw new Error('A phone build needs the address of its portal: set EXPO_PUBLIC_PORTAL_URL.');
  }
  if (UNUSED_BY_THE_PDF_WRITER.has(moduleName)) return { type: 'empty' };
  // The markdown parser only decodes entities. The package's index would add the table for encoding them, 9 kB zipped.
  if (moduleName === 'entities' && context.originModulePath.includes('markdown-it')) {
    return context.resolveRequest(context, 'entities/decode', platform);
  }
  return context.resolveRequest(context, moduleName, platform);
};

export default config;
