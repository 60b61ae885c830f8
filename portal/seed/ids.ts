/** The same id at every start, so that stored references and tests can rely on it. */
export function seedId(group: number, position: number): string {
  return `${String(group).padStart(8, '5')}-0000-4000-8000-${String(group * 1000 + position).padStart(12, '0')}`;
}

export const DEMO_FOLDERS = { work: seedId(2, 1), travel: seedId(2, 2), private: seedId(2, 3), reading: seedId(2, 4) };

/** The demo account's chats that each show something special. */
export const DEMO_CHATS = {
  /** "Boiling an egg": one question, one answer. */
  short: seedId(3, 1),
  /** "Trip to Lisbon": a table, code, reasoning, a web search, a page fetch with a failed page. Pinned. */
  tools: seedId(3, 2),
  /** "Sorting in TypeScript": three versions of the first message, three answers to a later one. */
  branched: seedId(3, 3),
  /** "Quarterly report": files, a mention, a privacy report, a stopped answer. Pinned. */
  files: seedId(3, 4),
  /** "Heat pump or gas boiler": three models, tokens, times and phases. */
  statistics: seedId(3, 5),
  /** "Postgres index cheat sheet": headings, lists, a table and code. */
  markdown: seedId(3, 6),
  /** "The two-door riddle": reasoning. */
  reasoning: seedId(3, 7),
  /** "Portuguese practice": 60 messages. */
  long: seedId(3, 8),
  /** "Ask about the train times": a parked draft with a mention and a file. */
  draft: seedId(3, 9),
  /** "Poster ideas": a picture, a track, a video, a failed run, a 3D model and a run under way. */
  media: seedId(3, 13),
  /** "Supplier check": an agent run with e-mails, a failed tool, and search results that are unreadable or hostile. */
  agentRun: seedId(3, 21),
};

export const HOUR = 60;
export const DAY = 24 * HOUR;

export function minutesAgoIso(minutes: number): string {
  return new Date(Date.now() - minutes * 60_000).toISOString();
}
