export { SecurityEncryptionScreen as default } from '@/settings/privacy/SecurityEncryptionScreen';
