import { IconMusic, IconPhoto, IconVideo } from '@/ui/icons';

export const MEDIA_ICONS = { image: IconPhoto, music: IconMusic, video: IconVideo };
