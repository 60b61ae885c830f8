/*
 * Writes the demo account's agents, notes, mention sources, parallel dialogs, tool servers and
 * shares. The local helpers build plain records, and put gives each one an id from its group and
 * position before storing it under that id. The shares copy title and content from saved
 * conversations, so the chats have to be in the data before seedWorkspace runs.
 */
import { sharedContent } from '../services/sharedContent.ts';
import type { AccountData, RecordKind } from '../storage/AccountData.ts';
import { requireConversation } from '../storage/conversationWrites.ts';
import type { JsonRecord } from '../values.ts';
import { DAY, DEMO_CHATS, HOUR, minutesAgoIso, seedId } from './ids.ts';
import { seedAgents } from './seedAgents.ts';
import { seedMentionSources } from './seedMentionSources.ts';
import { seedNotes } from './seedNotes.ts';

/**
 * Four things times three verbs give twelve names, grouped by thing: list_issue, create_issue,
 * update_issue, list_comment and so on.
 */
const TRACKER_TOOLS = ['issue', 'comment', 'label', 'milestone'].flatMap((thing) =>
  ['list', 'create', 'update'].map((verb) => `${verb}_${thing}`),
);

/**
 * A state that is passed in replaces the default as a whole, so such a server has no lastConnected
 * unless the state names it. It is spread last and can therefore also override enabled, transport
 * and discoveredTools.
 */
function mcpServer(name: string, tools: string[], state: JsonRecord = { lastConnected: minutesAgoIso(HOUR) }) {
  const discoveredTools = tools.map((tool) => ({ name: tool }));
  return { name, enabled: true, transport: 'streamable-http', discoveredTools, ...state };
}

function changed(minutesAgo: number): JsonRecord {
  const time = minutesAgoIso(minutesAgo);
  return { creation_timestamp: time, last_modified_timestamp: time };
}

/**
 * Models a link that lives seven days. With daysLeft 6 it was created one day ago, expires in six
 * days and has been opened twice. With -1 it was created eight days ago, expired yesterday and has
 * nine openings.
 */
function share(data: AccountData, conversationId: string, daysLeft: number, shareType = 'public'): JsonRecord {
  const conversation = requireConversation(data, conversationId);
  const content = { title: conversation.title, dialogContent: sharedContent(conversation), accessCount: 8 - daysLeft };
  const times = { createdAt: minutesAgoIso((7 - daysLeft) * DAY), expiresAt: minutesAgoIso(-daysLeft * DAY) };
  return { shareType, conversationId, secretUuid: crypto.randomUUID(), hasPassword: false, ...content, ...times };
}

/** The demo account's documents other than chats. */
export function seedWorkspace(data: AccountData): void {
  function put(kind: RecordKind, group: number, records: JsonRecord[]) {
    for (const [index, record] of records.entries()) {
      // Ids start at 1 within a group, so reordering a list gives its records different ids.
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
  // The failing server has an error in place of a connection time. For the room booking server,
  // undefined replaces the empty tool list, which keeps "not known" apart from "none found".
  put('mcp-servers', 8, [
    mcpServer('Team wiki', ['search_pages', 'read_page', 'list_spaces']),
    mcpServer('Issue tracker', TRACKER_TOOLS),
    mcpServer('Build server', [], { transport: 'sse', lastError: 'Connection refused: the server did not answer' }),
    mcpServer('Local files', ['read_file'], { transport: 'stdio', enabled: false }),
    mcpServer('Room booking', [], { discoveredTools: undefined }),
  ]);
  put('shares', 9, [
    share(data, DEMO_CHATS.markdown, 6),
    share(data, DEMO_CHATS.statistics, 3, 'private'),
    share(data, DEMO_CHATS.long, -1),
  ]);
}
