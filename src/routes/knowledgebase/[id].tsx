export { UnavailableScreen as default } from '@/frame/UnavailableScreen';
