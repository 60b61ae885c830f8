import { groupChatsForChatsTab } from '@/core/conversations/list/chatsTab';
import { groupChatsForFoldersTab } from '@/core/conversations/list/foldersTab';
import { buildRecentsTabData } from '@/core/conversations/list/recentsTab';
import { normalizeConversationFromIndex } from '@/core/conversations/normalizeConversationFromIndex';
import { formatCompactRelativeTime } from '@/core/time/formatCompactRelativeTime';
import { DAY_MS } from '@/core/time/units';
import { measure } from './support/measure';
import { heading, reportTime } from './support/report';
import { seededRandom } from './support/seededRandom';

const ROWS = 5000;
const FOLDERS = 50;
const FRAME_MS = 16;

const random = seededRandom(1);
const below = (limit: number) => Math.floor(random() * limit);
const now = Date.parse('2026-06-01T12:00:00Z');
const topics = ['Travel plan', 'budget', 'Übersetzung', 'Meeting notes'];

const folders = Array.from({ length: FOLDERS }, (_, n) => ({ id: `folder-${n}`, name: `Folder ${n}` }));
const index = Array.from({ length: ROWS }, (_, n) => ({
  id: `chat-${n}`,
  title: `${topics[below(topics.length)]} ${below(ROWS)}`,
  dialogFolder: `folder-${below(2 * FOLDERS)}`,
  creation_timestamp: new Date(now - below(365 * DAY_MS)).toISOString(),
}));

const readIndex = () => index.flatMap((row) => normalizeConversationFromIndex(row) ?? []);
const conversations = readIndex();

const situations = {
  'reading the index': readIndex,
  'chats tab, newest first': () => groupChatsForChatsTab({ conversations, sort: 'date-desc' }),
  'chats tab, by name': () => groupChatsForChatsTab({ conversations, sort: 'name-asc' }),
  [`folders tab, ${FOLDERS} folders`]: () => groupChatsForFoldersTab(conversations, folders),
  'recents tab': () => buildRecentsTabData({ conversations, now, sort: 'date-desc' }),
};

heading(`Conversation lists: ${ROWS} rows`);
for (const [situation, work] of Object.entries(situations)) reportTime(situation, measure(work), FRAME_MS);
reportTime(
  'the age label of every row',
  measure(() => index.map((row) => formatCompactRelativeTime(row.creation_timestamp, now))),
);
