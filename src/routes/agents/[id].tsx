export { AgentDetailRoute as default } from '@/workspace/AgentDetailRoute';
