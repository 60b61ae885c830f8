export { SettingsSupportScreen as default } from '@/settings/SettingsSupportScreen';
