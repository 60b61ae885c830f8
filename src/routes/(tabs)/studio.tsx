export { UnavailableSection as default } from '@/frame/UnavailableScreen';
