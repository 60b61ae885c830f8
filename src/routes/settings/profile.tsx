export { ProfileScreen as default } from '@/settings/account/ProfileScreen';
