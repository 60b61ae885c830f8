export { MediaCollectionsRoute as default } from '@/media-studio/MediaCollectionsRoute';
