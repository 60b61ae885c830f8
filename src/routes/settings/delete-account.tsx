export { DeleteAccountScreen as default } from '@/settings/account/DeleteAccountScreen';
