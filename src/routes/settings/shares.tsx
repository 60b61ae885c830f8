export { SharesScreen as default } from '@/settings/services/SharesScreen';
