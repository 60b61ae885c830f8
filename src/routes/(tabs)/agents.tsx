export { AgentsScreen as default } from '@/workspace/AgentsScreen';
