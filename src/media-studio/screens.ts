// The section's routes load this file, and with it all of these screens as one script.
export { MediaCollectionRoute } from './MediaCollectionRoute';
export { MediaCollectionsRoute } from './MediaCollectionsRoute';
export { MediaDetailRoute } from './MediaDetailRoute';
export { MediaLibraryRoute } from './MediaLibraryRoute';
export { MediaStudioScreen } from './MediaStudioScreen';
