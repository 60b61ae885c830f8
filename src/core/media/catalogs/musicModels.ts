export type MusicModel = { id: string; name: string; maxDuration: number; capabilities: readonly string[] };

/** In display order. `maxDuration` is in seconds. */
export const SUNO_MODELS: readonly MusicModel[] = [
  { id: 'suno_v3_5', name: 'Suno V3.5', maxDuration: 240, capabilities: ['generate', 'extend'] },
  { id: 'suno_v4', name: 'Suno V4', maxDuration: 240, capabilities: ['generate', 'extend'] },
  {
    id: 'suno_v4_5',
    name: 'Suno V4.5',
    maxDuration: 480,
    capabilities: ['generate', 'extend', 'lyrics', 'add_vocals', 'add_instrumental', 'cover'],
  },
  {
    id: 'suno_v4_5_plus',
    name: 'Suno V4.5 Plus',
    maxDuration: 480,
    capabilities: ['generate', 'extend', 'lyrics', 'add_vocals', 'add_instrumental', 'cover'],
  },
  {
    id: 'suno_v4_5_all',
    name: 'Suno V4.5 All',
    maxDuration: 480,
    capabilities: [
      'generate',
      'extend',
      'lyrics',
      'separate',
      'wav',
      'midi',
      'video',
      'add_vocals',
      'add_instrumental',
      'cover',
    ],
  },
  {
    id: 'suno_v5',
    name: 'Suno V5',
    maxDuration: 480,
    capabilities: [
      'generate',
      'extend',
      'lyrics',
      'separate',
      'wav',
      'midi',
      'video',
      'add_vocals',
      'add_instrumental',
      'cover',
    ],
  },
];
