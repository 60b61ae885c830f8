export { MediaDetailRoute as default } from '@/media-studio/MediaDetailRoute';
