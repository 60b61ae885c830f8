import { LIVE_WEB_RESEARCH_KEYWORDS, LIVE_WEB_RESEARCH_REQUEST_PATTERNS } from './liveWebResearch';

export type AutoDetectTrigger = {
  pluginId: string;
  patterns: readonly RegExp[];
  keywords: readonly string[];
  /** Triggers with a higher value come first. */
  priority: number;
  requiresPlugin: boolean;
};

/** The other catalog ids that may stand for a trigger's plugin, in the order tried. */
export const DETECTION_PLUGIN_ALIASES: Readonly<Record<string, readonly string[]>> = {
  image: ['image-generation', 'generate_image'],
  music: ['music-generation', 'generate_music'],
  video: ['video-generation', 'generate_video'],
  websearch: ['simple-websearch', 'web_search'],
  webget: ['web-retrieve', 'web_retrieve', 'webfetch', 'web-fetch'],
  'python-calculator': ['python_calculator', 'pythoncalculator', 'calculator'],
};

const TRIGGERS: Omit<AutoDetectTrigger, 'requiresPlugin'>[] = [
  {
    pluginId: 'webget',
    priority: 100,
    keywords: ['fetch this url', 'open this link', 'retrieve this page', 'visit this site'],
    patterns: [/\bhttps?:\/\/\S+/i, /\bwww\.\S+/i, /\bopen\s+this\s+(?:url|link|page)\b/i],
  },
  {
    pluginId: 'websearch',
    priority: 95,
    keywords: LIVE_WEB_RESEARCH_KEYWORDS,
    patterns: [
      /\b(?:search|look up|find|research)\b/i,
      /\b(?:latest|current|up to date|breaking)\b/i,
      /\bwhat(?:'s| is)\s+the\s+latest\b/i,
      ...LIVE_WEB_RESEARCH_REQUEST_PATTERNS,
    ],
  },
  {
    pluginId: 'python-calculator',
    priority: 90,
    keywords: ['please calculate', 'do the math', 'quick math', 'what is 4x9'],
    patterns: [
      /\b\d+(?:[.,]\d+)?\s*[-+*/x×÷]\s*\d+(?:[.,]\d+)?\b/i,
      /\b(?:calculate|compute|solve|multiply|divide|subtract|add)\b/i,
    ],
  },
  {
    pluginId: 'durererad',
    priority: 90,
    keywords: ['durererad', 'customer records', 'customer data', 'orders in durererad', 'invoice lookup'],
    patterns: [/\bdurererad\b/i, /\blast\s+\d+\s+customers?\b/i],
  },
  {
    pluginId: 'email',
    priority: 85,
    keywords: ['send email', 'write an email', 'draft an email', 'email to'],
    patterns: [/\b(?:send|draft|write)\s+(?:an?\s+)?email\b/i, /\bemail\s+to\b/i],
  },
  {
    pluginId: 'image',
    priority: 80,
    keywords: [
      'generate image',
      'create picture',
      'draw an image',
      'make a picture',
      'edit the image',
      'change the picture',
      'update the photo',
      'add text over it',
    ],
    patterns: [
      /\b(?:generate|create|make|draw)\s+(?:an?\s+)?(?:image|picture|photo|illustration)\b/i,
      /\b(?:edit|change|update|modify|revise|adjust|tweak|transform)\s+(?:an?\s+)?(?:image|picture|photo|illustration)\b/i,
      /\b(?:add|put|write)\s+(?:text|words|title|caption|logo)\s+(?:over|on|onto)\b/i,
      /\b(?:over|on|onto)\s+(?:it|this|that|the image|the picture|the photo)\b/i,
      /\bmake\s+(?:it|this|that|the)\s+(?:more|look|awesome|cooler|better)\b/i,
    ],
  },
  {
    pluginId: 'music',
    priority: 80,
    keywords: ['generate music', 'create a song', 'compose music', 'make a track'],
    patterns: [/\b(?:generate|create|compose|make)\s+(?:a\s+)?(?:music|song|track|melody)\b/i],
  },
  {
    pluginId: 'video',
    priority: 80,
    keywords: ['generate video', 'create a video', 'make a video'],
    patterns: [/\b(?:generate|create|make)\s+(?:a\s+)?video\b/i],
  },
];

export function getAutoDetectTriggers(): AutoDetectTrigger[] {
  return TRIGGERS.map((trigger) => ({ ...trigger, requiresPlugin: true }));
}
