export { TimezoneScreen as default } from '@/settings/preferences/TimezoneScreen';
