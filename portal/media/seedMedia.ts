import { DAY, HOUR, minutesAgoIso, seedId } from '../seed/ids.ts';
import type { AccountData } from '../storage/AccountData.ts';
import type { MediaItem, MediaType, Run } from './MediaRecords.ts';
import { CRAWL } from './MediaRuns.ts';

type ItemSketch = Omit<MediaItem, 'id' | 'type' | 'createdAt'>;
type RunSketch = Pick<Run, 'type' | 'status' | 'details'> & Partial<Run>;

const LIGHTHOUSE = { prompt: 'A lighthouse on a cliff at sunset, poster style', provider: 'seedream_4_5' };
const HARBOUR = { prompt: 'A calm folk song about a harbour in the morning', provider: 'suno_v5' };
const SUNRISE = { prompt: 'The sun rises over a flat plain, time lapse', provider: 'veo_3_1_fast' };

const ITEMS: Record<MediaType, ItemSketch[]> = {
  image: [
    { ...LIGHTHOUSE, title: 'Lighthouse at sunset' },
    { ...LIGHTHOUSE, title: 'Lighthouse, second take' },
    { title: 'Tuscan hills', prompt: 'Rolling hills in Tuscany, early autumn', provider: 'openai', aspect: 3 / 2 },
    { title: 'Desert dunes', prompt: 'Sand dunes under a pale sun', provider: 'openai', lacksThumbnail: true },
    { title: 'Northern coast', prompt: 'A cold coast in flat colours', provider: 'openai', aspect: 2 / 3 },
    { prompt: 'Mountain ridges fading into the haze', provider: 'seedream_4_5' },
    { title: 'Tea terraces', prompt: 'Tea terraces after the rain', provider: 'openai', lacksThumbnail: true },
    { provider: 'openai' },
  ],
  music: [
    {
      ...HARBOUR,
      title: 'Harbour morning',
      style: 'Folk, acoustic',
      lyrics:
        'The boats come in on a silver tide,\nthe gulls are up and the sky is wide.\n\nMorning, morning, take your time.',
    },
    {
      title: 'Night drive',
      prompt: 'Synths for an empty motorway',
      provider: 'suno_v5',
      style: 'Synthwave',
      lacksThumbnail: true,
    },
    {
      title: 'Rainy café',
      prompt: 'Quiet piano and brushes',
      provider: 'suno_v4_5',
      style: 'Jazz',
      lacksThumbnail: true,
    },
    {
      title: 'Podcast jingle',
      prompt: 'A bright opener',
      provider: 'suno_v4',
      lacksThumbnail: true,
      lacksDuration: true,
    },
  ],
  video: [
    { ...SUNRISE, title: 'Sunrise time lapse' },
    { title: 'Over the valley', prompt: 'A drone flies over a valley', provider: 'kling_3_0' },
    { title: 'Evening fields', prompt: 'Wind in a barley field', provider: 'runway_gen4', lacksThumbnail: true },
  ],
};

const ID_GROUPS = { image: 71, music: 72, video: 73 };

/** The id of the demo account's item at this place (from 1) in its library. */
export const demoItemId = (type: MediaType, position: number) => seedId(ID_GROUPS[type], position);

export const DEMO_RUNS = {
  /** Completed, with two images. */
  image: seedId(74, 1),
  failedVideo: seedId(74, 2),
  /** Crawls on from 40 % once it has been read, and takes one of the three places for active runs. */
  musicUnderWay: seedId(74, 3),
  // The following are for chats: they can be read by id, and the studio doesn't list them.
  music: seedId(74, 4),
  video: seedId(74, 5),
  /** An image that climbs from 0 to 100 within 15 s of its first read. */
  climbing: seedId(74, 6),
  model3d: seedId(74, 7),
};

export const DEMO_COLLECTIONS = {
  landscapes: seedId(75, 1),
  empty: seedId(75, 2),
  tracks: seedId(75, 3),
  videos: seedId(75, 4),
};

function done(type: MediaType, ...positions: number[]) {
  return { type, status: 'completed', outputIds: positions.map((position) => demoItemId(type, position)) } as const;
}

const RUNS: Record<keyof typeof DEMO_RUNS, RunSketch> = {
  image: { ...done('image', 1, 2), details: LIGHTHOUSE },
  failedVideo: {
    type: 'video',
    status: 'failed',
    error: 'The provider is overloaded',
    details: { prompt: 'A paper boat drifts down a gutter', provider: 'kling_3_0' },
  },
  musicUnderWay: {
    type: 'music',
    status: 'processing',
    progress: 40,
    course: CRAWL,
    details: { title: 'Summer road', prompt: 'An upbeat song for a summer road trip', provider: 'suno_v5' },
  },
  music: { ...done('music', 1), details: HARBOUR, isArchived: true },
  video: { ...done('video', 1), details: SUNRISE, isArchived: true },
  climbing: {
    type: 'image',
    status: 'processing',
    course: { percentPerStep: 10, stepMs: 1200 },
    details: { title: 'Festival poster', prompt: 'A poster for a summer festival', provider: 'openai' },
    isArchived: true,
  },
  model3d: { type: 'model3d', status: 'completed', details: { prompt: 'A stand for the poster' }, isArchived: true },
};

export function seedMedia({ media }: AccountData): void {
  for (const [type, sketches] of Object.entries(ITEMS) as [MediaType, ItemSketch[]][]) {
    for (const [index, sketch] of sketches.entries()) {
      const id = demoItemId(type, index + 1);
      media.items.set(id, { ...sketch, id, type, createdAt: minutesAgoIso(HOUR + index * DAY) });
    }
  }

  for (const [name, id] of Object.entries(DEMO_RUNS) as [keyof typeof DEMO_RUNS, string][]) {
    const sketch = RUNS[name];
    const outcome =
      sketch.status === 'completed' ? { progress: 100, completedAt: minutesAgoIso(HOUR) } : { progress: 0 };
    media.runs.set(id, { id, count: 1, createdAt: minutesAgoIso(HOUR + 1), ...outcome, ...sketch });
  }

  function collect(id: string, type: MediaType, name: string, positions: number[]) {
    const entries = positions.map((position) => ({ id: `entry-${position}`, mediaId: demoItemId(type, position) }));
    media.collections.set(id, { id, type, name, entries, createdAt: minutesAgoIso(DAY) });
  }
  collect(DEMO_COLLECTIONS.empty, 'image', 'Poster drafts', []);
  collect(DEMO_COLLECTIONS.landscapes, 'image', 'Landscapes', [3, 4, 5]);
  collect(DEMO_COLLECTIONS.tracks, 'music', 'For the road', [1, 2]);
  collect(DEMO_COLLECTIONS.videos, 'video', 'Nature clips', [1, 2]);
}
