export { WorkerModelScreen as default } from '@/settings/preferences/WorkerModelScreen';
