import { studioScreen } from '@/frame/lazyScreens';

export default studioScreen('MediaCollectionsRoute');
