export { OrvaneModeScreen as default } from '@/settings/privacy/OrvaneModeScreen';
