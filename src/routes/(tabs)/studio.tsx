export { MediaStudioScreen as default } from '@/media-studio/MediaStudioScreen';
