export { SettingsFeatureRequestScreen as default } from '@/settings/support/SupportTicketScreen';
