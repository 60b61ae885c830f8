export { SettingsSupportScreen as default } from '@/settings/support/SettingsSupportScreen';
