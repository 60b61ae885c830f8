export { TeamMemberDetailRoute as default } from '@/workspace/TeamMemberDetailRoute';
