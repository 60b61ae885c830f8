export const DEFAULT_DISPLAY_TIMEZONE = 'Europe/Berlin';

const FALLBACK_TIMEZONES = [
  'Etc/UTC',
  'America/New_York',
  'America/Chicago',
  'America/Denver',
  'America/Los_Angeles',
  'Europe/London',
  'Europe/Paris',
  'Europe/Berlin',
  'Asia/Tokyo',
  'Asia/Shanghai',
  'Australia/Sydney',
];

/** A zone belongs to the first region that it matches. */
const REGIONS = [
  { name: 'UTC', pattern: /^(?:Etc\/|UTC$)/ },
  { name: 'Americas', pattern: /^America\// },
  { name: 'Europe', pattern: /^Europe\// },
  { name: 'Asia', pattern: /^Asia\// },
  { name: 'Africa', pattern: /^Africa\// },
  { name: 'Australia', pattern: /^(?:Australia|Antarctica)\// },
  { name: 'Pacific', pattern: /^Pacific\// },
  { name: 'Other', pattern: /^/ },
] as const;

export type TimezoneRegion = (typeof REGIONS)[number]['name'];

/** `Intl` throws both for a zone it doesn't know and for what an engine doesn't offer. */
export function askPlatform<Answer>(ask: () => Answer): Answer | undefined {
  try {
    return ask();
  } catch {
    return undefined;
  }
}

export function isValidIanaTimezone(name: unknown): boolean {
  if (typeof name !== 'string' || !name) return false;
  return askPlatform(() => new Intl.DateTimeFormat(undefined, { timeZone: name })) !== undefined;
}

export function detectSystemTimezone(): string {
  return askPlatform(() => new Intl.DateTimeFormat().resolvedOptions().timeZone) || DEFAULT_DISPLAY_TIMEZONE;
}

export function getTimezoneList(): string[] {
  return askPlatform(() => Intl.supportedValuesOf('timeZone')) ?? [...FALLBACK_TIMEZONES];
}

export function formatTimezoneWithOffset(zone: string): string {
  const format = () => new Intl.DateTimeFormat('en-US', { timeZone: zone, timeZoneName: 'short' }).format();
  // The name follows the date. `formatToParts` breaks "GMT+9" up on an iPhone, and calls only its "GMT" the name.
  const name = askPlatform(format)?.split(' ').at(-1);
  return name ? `${zone} (${name})` : zone;
}

/**
 * The regions that have zones, in a fixed order, each with its zones sorted. `current` is listed in any case:
 * a platform accepts more names than it lists.
 */
export function groupTimezonesByRegion(current?: string): Map<TimezoneRegion, string[]> {
  const groups = REGIONS.map((region) => ({ ...region, zones: [] as string[] }));
  const zones = new Set(getTimezoneList());
  if (current) zones.add(current);
  for (const zone of zones) groups.find(({ pattern }) => pattern.test(zone))?.zones.push(zone);
  return new Map(groups.filter((group) => group.zones.length > 0).map((group) => [group.name, group.zones.sort()]));
}
