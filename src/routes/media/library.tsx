export { MediaLibraryRoute as default } from '@/media-studio/MediaLibraryRoute';
