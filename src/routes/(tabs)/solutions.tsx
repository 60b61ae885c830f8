export { SolutionHubScreen as default } from '@/workspace/SolutionHubScreen';
