import { settingsScreen } from '@/frame/lazyScreens';

export default settingsScreen('ImageProcessingScreen');
