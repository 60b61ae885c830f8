export { SettingsBugReportScreen as default } from '@/settings/support/SupportTicketScreen';
