import { collectionRoutes } from './collectionRoutes.ts';
import { helperRoutes } from './helperRoutes.ts';
import { libraryRoutes } from './libraryRoutes.ts';
import { mediaShareRoutes } from './mediaShareRoutes.ts';
import { runRoutes } from './runRoutes.ts';

// The helpers come before the library, where "providers" would be read as an item's id.
export const mediaRoutes = [...runRoutes, ...helperRoutes, ...libraryRoutes, ...collectionRoutes, ...mediaShareRoutes];
