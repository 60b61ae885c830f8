// The section's routes load this file, and with it all of these screens as one script.
export { LanguageScreen } from './LanguageScreen';
export { SettingsScreen } from './SettingsScreen';
export { SettingsSupportScreen } from './SettingsSupportScreen';
