export { MediaCollectionRoute as default } from '@/media-studio/MediaCollectionRoute';
