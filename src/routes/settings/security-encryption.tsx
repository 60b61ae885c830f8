export { UnavailableLeaf as default } from '@/frame/UnavailableScreen';
