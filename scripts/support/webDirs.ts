/** Where the exports go. Set `BRIMORA_WEB_DIR` to test one build while `npm start` serves another. */
export const WEB_DIR = process.env.BRIMORA_WEB_DIR ?? 'dist/web';
export const EMPTY_APP_DIR = 'dist/empty-app';
