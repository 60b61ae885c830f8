export { LanguageScreen as default } from '@/settings/LanguageScreen';
