import { studioScreen } from '@/frame/lazyScreens';

export default studioScreen('MediaDetailRoute');
