export { SessionsScreen as default } from '@/settings/account/webOnlyScreens';
