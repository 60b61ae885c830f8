// `npm run browser` tests this export. Unlike `npm run export:web` it is always for the portal that serves it.
import './export.ts';
