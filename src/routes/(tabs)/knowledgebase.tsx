import { workspaceScreen } from '@/frame/lazyScreens';

export default workspaceScreen('KnowledgebaseScreen');
