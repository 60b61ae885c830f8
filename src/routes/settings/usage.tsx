export { UsageScreen as default } from '@/settings/account/UsageScreen';
