export { PrimingScreen as default } from '@/settings/preferences/PrimingScreen';
