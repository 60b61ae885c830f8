export const LIVE_WEB_RESEARCH_KEYWORDS: readonly string[] = [
  'search for',
  'look up',
  'find online',
  'current news',
  'latest news',
  'web search',
  'search the web',
  'search the net',
  'search the internet',
  'such mal im internet',
  'suche im internet',
  'im internet suchen',
  'recherchiere',
  'im web',
  'im netz',
  'neueste nachrichten',
  'aktuelle nachrichten',
  'weather forecast',
  'weather tomorrow',
  'wetter morgen',
  'wettervorhersage',
  'stock price',
  'exchange rate',
];

// `\b` is the ASCII word boundary: one before "übermorgen" would never match after a blank.
export const LIVE_WEB_RESEARCH_REQUEST_PATTERNS: readonly RegExp[] = [
  /\bsearch\s+(?:the\s+)?(?:net|web|internet)\b/i,
  /\b(?:latest|current|recent|breaking|today'?s?)\s+(?:news|headlines|events)\b/i,
  /\bwhat(?:'s| is)\s+(?:happening|going on)\b/i,
  /\blook\s+up\b/i,
  /\bfind\s+(?:out\s+)?(?:about|the\s+latest)\b/i,
  /\bnews\s+about\b/i,
  /\bwhat(?:'s| is| will)\s+(?:be\s+)?(?:the\s+)?weather\b/i,
  /\bweather\s+(?:in|for|at|tomorrow|today|this week|next week)\b/i,
  /\b(?:forecast|temperature)\s+(?:for|in|at|tomorrow|today)\b/i,
  /\b(?:stock|share)\s+price\b/i,
  /\b(?:crypto|bitcoin|ethereum)\s+price\b/i,
  /\bexchange\s+rate\b/i,
  /\b(?:score|result)s?\s+(?:of|for|in|today)\b/i,
  /\bwho\s+won\b/i,
  /\bsuche?\b.*\b(?:internet|netz|web)\b/i,
  /\b(?:internet|netz|web)\b.*\b(?:suche?|nach)\b/i,
  /\brecherch(?:e|en|ier\w*)\b/i,
  /\b(?:im|ins)\s+(?:web|netz|internet)\b/i,
  /\b(?:neueste|neusten|aktuell(?:e|en|es)?)\b/i,
  /\b(?:nachrichten|schlagzeilen|meldungen)\b/i,
  /\bwas\s+ist\s+(?:neu|los|passiert)\b/i,
  /\bwetter\s+(?:in|für|morgen|heute|übermorgen)\b/i,
  /\bwie\s+wird\s+das\s+wetter\b/i,
  /\bwettervorhersage\b/i,
];

/** Lower case, on one line, with single blanks. */
export function normalizeForDetection(text: string): string {
  return text.toLowerCase().replace(/\s+/g, ' ').trim();
}
