import type { AccountData, RecordKind } from '../storage/AccountData.ts';
import type { JsonRecord } from '../values.ts';
import { DAY, DEMO_CHATS, HOUR, minutesAgoIso, seedId } from './ids.ts';
import { seedAgents } from './seedAgents.ts';
import { seedMentionSources } from './seedMentionSources.ts';
import { seedNotes } from './seedNotes.ts';

const TRACKER_TOOLS = ['issue', 'comment', 'label', 'milestone'].flatMap((thing) =>
  ['list', 'create', 'update'].map((verb) => `${verb}_${thing}`),
);

function mcpServer(name: string, tools: string[]): JsonRecord {
  return { name, enabled: true, discoveredTools: tools.map((tool) => ({ name: tool })) };
}

function changed(minutesAgo: number): JsonRecord {
  const time = minutesAgoIso(minutesAgo);
  return { creation_timestamp: time, last_modified_timestamp: time };
}

function share(conversationId: string, title: string, daysLeft: number): JsonRecord {
  const times = { createdAt: minutesAgoIso((7 - daysLeft) * DAY), expiresAt: minutesAgoIso(-daysLeft * DAY) };
  return { shareType: 'public', conversationId, title, secretUuid: crypto.randomUUID(), hasPassword: false, ...times };
}

/** The demo account's documents other than chats. */
export function seedWorkspace(data: AccountData): void {
  function put(kind: RecordKind, group: number, records: JsonRecord[]) {
    for (const [index, record] of records.entries()) {
      const id = seedId(group, index + 1);
      data.records[kind].set(id, { id, ...record });
    }
  }

  seedAgents(data);
  seedNotes(data);
  seedMentionSources(data);
  put('multi-dialogs', 7, [
    { title: 'Three takes on the launch slogan', ...changed(4 * HOUR) },
    { title: 'Which model explains tax best?', ...changed(18 * DAY) },
  ]);
  put('mcp-servers', 8, [
    mcpServer('Team wiki', ['search_pages', 'read_page', 'list_spaces']),
    mcpServer('Issue tracker', TRACKER_TOOLS),
  ]);
  put('shares', 9, [
    share(DEMO_CHATS.markdown, 'Postgres index cheat sheet', 6),
    share(DEMO_CHATS.long, 'Portuguese practice', -1),
  ]);
}
