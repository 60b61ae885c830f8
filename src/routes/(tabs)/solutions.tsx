import { workspaceScreen } from '@/frame/lazyScreens';

export default workspaceScreen('SolutionHubScreen');
