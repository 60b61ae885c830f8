import { DOCUMENT_SCHEMA, type MusicConstraints } from './constraintTypes';

const models: Readonly<Record<string, MusicConstraints>> = {
  suno_v3_5: {
    name: 'Suno V3.5',
    kieModel: 'suno-v3.5',
    maxDuration: 240,
    capabilities: ['generate', 'extend'],
    modes: ['generate', 'extend'],
    constraints: [],
    notes: 'Tracks of up to 4 minutes',
  },
  suno_v4: {
    name: 'Suno V4',
    kieModel: 'suno-v4',
    maxDuration: 240,
    capabilities: ['generate', 'extend'],
    modes: ['generate', 'extend'],
    constraints: [],
    notes: 'Tracks of up to 4 minutes',
  },
  suno_v4_5: {
    name: 'Suno V4.5',
    kieModel: 'suno-v4.5',
    maxDuration: 480,
    capabilities: ['generate', 'extend', 'lyrics'],
    modes: ['generate', 'extend', 'lyrics'],
    variants: ['suno_v4_5', 'suno_v4_5_plus', 'suno_v4_5_all'],
    constraints: [],
    notes: 'Tracks of up to 8 minutes',
  },
  suno_v4_5_plus: {
    name: 'Suno V4.5 Plus',
    kieModel: 'suno-v4.5-plus',
    maxDuration: 480,
    capabilities: ['generate', 'extend', 'lyrics'],
    modes: ['generate', 'extend', 'lyrics'],
    constraints: [],
    notes: 'Tracks of up to 8 minutes',
  },
  suno_v4_5_all: {
    name: 'Suno V4.5 All',
    kieModel: 'suno-v4.5-all',
    maxDuration: 480,
    capabilities: ['generate', 'extend', 'lyrics', 'tools'],
    modes: ['generate', 'extend', 'lyrics', 'tools'],
    constraints: [],
    notes: 'Tracks of up to 8 minutes',
  },
  suno_v5: {
    name: 'Suno V5',
    kieModel: 'suno-v5',
    maxDuration: 480,
    capabilities: ['generate', 'extend', 'lyrics', 'tools'],
    modes: ['generate', 'extend', 'lyrics', 'tools'],
    supportedTools: ['separate_vocals', 'wav_conversion', 'midi_generation', 'music_video'],
    constraints: [],
    notes: 'Tracks of up to 8 minutes',
  },
};

export const musicConstraintsData = {
  $schema: DOCUMENT_SCHEMA,
  title: 'Music Model Constraints',
  description:
    "The option values that each music model accepts, by the portal's model table and the services' documentation",
  version: '1.0.0',
  lastUpdated: '2026-01-13',
  models,
  commonConstraints: {
    maxDuration: 480,
    audioFormats: ['mp3', 'wav'],
    vocalGenders: ['male', 'female'],
    customModes: ['simple', 'custom'],
    notes: 'Every model makes instrumental tracks. The limit is 240 seconds for V3.5 and V4, and 480 from V4.5 on.',
  },
} as const;
