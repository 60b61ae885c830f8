import { palette } from '@/theme/palette';
import { IconMessage, IconMusic, IconPhoto, IconVideo } from '@/ui/icons';
import type { PopupMenuItem } from '@/ui/menu/PopupMenu';

export type CreateNewActionId = 'chat' | 'images' | 'music' | 'videos';

type Titles = Record<'chat' | 'image' | 'music' | 'video', string>;
type Handlers = Record<'onChat' | 'onImages' | 'onMusic' | 'onVideos', () => void>;

const HANDLER_NAMES = { chat: 'onChat', images: 'onImages', music: 'onMusic', videos: 'onVideos' } as const;

export function buildCreateNewMenuActions(titles: Titles): PopupMenuItem<CreateNewActionId>[] {
  const iconColor = palette.gray[500];
  return [
    { id: 'chat', title: titles.chat, icon: IconMessage, iconColor },
    { id: 'images', title: titles.image, icon: IconPhoto, iconColor },
    { id: 'music', title: titles.music, icon: IconMusic, iconColor },
    { id: 'videos', title: titles.video, icon: IconVideo, iconColor },
  ];
}

export function handleCreateNewMenuAction(id: CreateNewActionId, handlers: Handlers): void {
  handlers[HANDLER_NAMES[id]]();
}
