export { StorageScreen as default } from '@/settings/account/StorageScreen';
