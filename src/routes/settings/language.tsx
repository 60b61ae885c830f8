export { LanguageScreen as default } from '@/settings/preferences/LanguageScreen';
