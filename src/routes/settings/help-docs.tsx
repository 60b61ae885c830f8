export { HelpDocsScreen as default } from '@/settings/support/HelpDocsScreen';
