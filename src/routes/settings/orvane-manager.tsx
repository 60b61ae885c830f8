export { OrvaneManagerScreen as default } from '@/settings/privacy/OrvaneManagerScreen';
