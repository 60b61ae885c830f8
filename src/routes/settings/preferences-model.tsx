export { PreferencesModelScreen as default } from '@/settings/preferences/PreferencesModelScreen';
