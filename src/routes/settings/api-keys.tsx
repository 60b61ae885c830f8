export { ApiKeysScreen as default } from '@/settings/account/webOnlyScreens';
