export { ConnectedServicesScreen as default } from '@/settings/services/ConnectedServicesScreen';
