export { TeamScreen as default } from '@/workspace/TeamScreen';
