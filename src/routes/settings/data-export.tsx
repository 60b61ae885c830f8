export { DataExportScreen as default } from '@/settings/account/DataExportScreen';
