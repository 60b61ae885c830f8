/*
 * Sketches a conversation in which each answer ends with a marker of the form [MEDIA:kind:run id].
 * The ids come from DEMO_RUNS, and the kind written in the marker has to suit the run it points
 * to.
 */
import { DEMO_RUNS } from '../media/seedMedia.ts';
import type { ConversationSketch } from './buildConversation.ts';
import { DAY, DEMO_CHATS } from './ids.ts';

/**
 * 2 * DAY + 60 is 2940 minutes, two hours newer than an everyday chat with daysAgo 2, which gets
 * 3060.
 */
export const posterChat: ConversationSketch = {
  id: DEMO_CHATS.media,
  title: 'Poster ideas',
  minutesAgo: 2 * DAY + 60,
  media_generation_tools: ['generate_image', 'generate_music', 'generate_video'],
  messages: [
    'Design a poster for our harbour festival, with a lighthouse.',
    `Here is a first draft, with room for the title above the horizon.\n\n[MEDIA:image:${DEMO_RUNS.image}]`,
    'We also need some music for the trailer.',
    `A calm folk tune should suit it.\n\n[MEDIA:music:${DEMO_RUNS.music}]`,
    'And an opening shot?',
    `A sunrise makes a good start.\n\n[MEDIA:video:${DEMO_RUNS.video}]`,
    'Try one with a paper boat, too.',
    `I'll have a go.\n\n[MEDIA:video:${DEMO_RUNS.failedVideo}]`,
    'Could you model a stand for the poster?',
    `This one folds flat.\n\n[MEDIA:model3d:${DEMO_RUNS.model3d}]`,
    'Now a summer version of the poster.',
    `Warmer colours, coming up.\n\n[MEDIA:image:${DEMO_RUNS.climbing}]`,
  ],
};
