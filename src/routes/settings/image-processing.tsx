export { ImageProcessingScreen as default } from '@/settings/preferences/ImageProcessingScreen';
