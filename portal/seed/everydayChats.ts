/*
 * Supplies sample conversations as compact sketches: a long everyday list, a few hidden ones, and
 * a short German set for a second user. Every sketch goes through chat(), which turns an age in
 * days into minutes and lays optional fields such as a folder, a model or metadata on top. The
 * arrays are built once, when the module loads, and give each chat's age rather than its date, so
 * building them never reads the clock. The agent id comes from DEMO_AGENTS, which ties the hidden
 * digests to the agent that seedAgents() stores.
 */
import type { ConversationSketch } from './buildConversation.ts';
import { DAY, DEMO_FOLDERS, HOUR } from './ids.ts';
import { DEMO_AGENTS } from './seedAgents.ts';

/**
 * Messages alternate, question first, and an empty array gives a chat without any. Since fields is
 * spread last, it can add keys and would also replace title, minutesAgo or messages if it named
 * them. Its type is plain object, so the compiler does not check its keys against
 * ConversationSketch: a misspelled folderId would pass unnoticed.
 */
function chat(title: string, daysAgo: number, messages: string[], fields: object = {}): ConversationSketch {
  // The three extra hours keep a chat of day 0 from being brand new: daysAgo 0 gives 180 minutes,
  // 1 gives 1440 + 180 = 1620, and 370 gives 532,980. DAY and HOUR already count minutes, so the
  // sum needs no conversion.
  return { title, minutesAgo: daysAgo * DAY + 3 * HOUR, messages, ...fields };
}

/**
 * Several chats pass this same object, and chat() copies its key into each sketch instead of
 * keeping the object. Both folder constants must stay above the arrays, which read them while the
 * module loads.
 */
const WORK = { folderId: DEMO_FOLDERS.work };
const PRIVATE = { folderId: DEMO_FOLDERS.private };

/**
 * Ages grow from top to bottom, from 1 day to 370, so the newest chat comes first. Some entries
 * are edge cases, and tidying them would lose the case: one title is empty, and one is a whole
 * long question. "Plan 2" and "Plan 10" swap places when titles are compared as plain text,
 * because "1" sorts before "2". The modelId of the git chat is an id from MODELS; modelReference()
 * finds its display name only while the two agree.
 */
export const everydayChats = [
  chat('Birthday present for Dad', 1, [
    'Dad turns 70. He gardens, hates gadgets and says he wants nothing.',
    'An **apple tree** of an old variety, and an afternoon of planting it together.',
    'He has no room for another tree.',
    'Then a really good pair of secateurs, engraved, and tickets for a garden he has never seen.',
  ]),
  chat('Declining a meeting politely', 2, [
    'How do I decline a weekly meeting that I add nothing to?',
    '> Thanks for including me. I don’t think I add much here, so I’ll read the notes instead. Pull me in whenever something touches my work.',
  ]),
  chat(
    'Käsespätzle für sechs',
    4,
    [
      'How much flour and cheese for Käsespätzle for six?',
      '600 g flour, 6 eggs, about 200 ml water and 400 g mountain cheese. And more onions than seems reasonable.',
    ],
    PRIVATE,
  ),
  chat('Plan 2', 5, [
    'Second try at a running plan: three days a week, and my knee is fine again.',
    '- **Tuesday:** 30 minutes, easy\n- **Thursday:** 5 × 3 minutes, brisk\n- **Sunday:** 50 minutes, slow',
  ]),
  chat('Plan 10', 6, [
    'Ten weeks to the half marathon. How should the long run grow?',
    'From 10 km by about one a week to 18, with every fourth week shorter and the last two weeks easy.',
  ]),
  chat(
    'Why does the dishwasher leave a white film on the glasses even though I refilled the salt and the rinse aid only last week?',
    9,
    [
      'Why does the dishwasher leave a white film on the glasses?',
      'Soak one in vinegar. If the film goes, it is limescale: raise the hardness setting. If it stays, the glass is etched.',
    ],
  ),
  chat('', 11, ['Another word for “leverage”?', '*Use*.']),
  chat(
    'Interview questions for a designer',
    13,
    [
      'Three questions for a product designer that aren’t about the portfolio?',
      '1. What did you remove from a product, and who objected?\n2. When did research prove you wrong?\n3. What do you do when a design can’t be built in time?',
    ],
    WORK,
  ),
  chat(
    'Yellow leaves on the monstera',
    16,
    [
      'My monstera’s lower leaves are turning yellow.',
      'Is the soil still damp a week after watering?',
      'Yes, quite.',
      'Then it is too much water. Wait until the top five centimetres are dry, and empty the saucer.',
    ],
    PRIVATE,
  ),
  chat(
    'Undoing a git rebase',
    20,
    [
      'I rebased onto the wrong branch. Help.',
      'Nothing is lost. Run `git reflog`, find the entry before the rebase began, and reset to it.',
    ],
    { modelId: 'qwen3-coder' },
  ),
  chat(
    'Night train to Zürich',
    27,
    [
      'Couchette or sleeper on the night train to Zürich?',
      'The sleeper if you have to work the next morning. Otherwise a couchette and earplugs.',
    ],
    { folderId: DEMO_FOLDERS.travel },
  ),
  chat('What to read after Piranesi', 34, [
    'I loved Piranesi. What next?',
    '*The Invention of Morel* for the puzzle, or *The Memory Police* for the quiet.',
  ]),
  chat(
    'Letter to the landlord',
    48,
    [
      'The bathroom heating has been broken for two weeks. Draft a firm, friendly note.',
      'Dear Mr Brandt,\n\nThe bathroom radiator has been cold since I reported it two weeks ago. Please have it repaired by Friday. I am at home every morning.\n\nKind regards,\nAda Lindqvist',
    ],
    PRIVATE,
  ),
  chat(
    'Median or mean?',
    63,
    [
      'Should I report the median or the mean response time?',
      'The median, and the 95th percentile beside it. A few slow requests drag the mean to a value nobody experienced.',
    ],
    WORK,
  ),
  chat('Sourdough schedule', 85, [
    'I want fresh bread on Saturday at ten. When do I start?',
    'Feed the starter on Friday morning, mix at five, shape at ten and leave it in the fridge. Bake at eight.',
  ]),
  chat('Explaining tides to a six-year-old', 110, [
    'How do I explain tides to my niece?',
    'The moon tugs at the sea and makes a bump of water. The earth turns underneath, so the bump visits our beach and leaves again. 🌊',
  ]),
  chat('Bike chain keeps skipping', 150, [
    'My new chain skips under load.',
    'A new chain on a worn cassette does that. If it only skips in your favourite gears, replace the cassette.',
  ]),
  chat('Toast for Maja’s wedding', 205, [
    'How long should a wedding toast be?',
    'Two minutes: one story about her, one thing you admire in the two of them, then raise the glass.',
  ]),
  chat('Spreadsheet formula for working days', 260, [
    'How do I count working days between two dates?',
    '`=NETWORKDAYS(A2, B2, Holidays)`, where *Holidays* is a range of dates to leave out.',
  ]),
  chat('Paint for a north-facing room', 320, [
    'Which white for a room that faces north?',
    'A warm one, with a little yellow or red in it. Pure white turns grey in that light.',
  ]),
  chat('First steps', 370, [
    'Hello! What can you help me with?',
    'Writing, planning, explaining and a good deal of code. Start with whatever is on your desk.',
  ]),
];

/**
 * The result is wrapped in a metadata key so that it can go straight in as the fields of chat().
 * The agentId is seedId(6, 1), or 55555556-0000-4000-8000-000000006001, the key under which the
 * digest agent is stored. The two digests share a title and differ in age, answer and this status.
 */
function agentRun(executionStatus: string) {
  return { metadata: { source: 'agent', agentId: DEMO_AGENTS.news, executionStatus } };
}

/** In the index, but no list of chats may show them. */
export const hiddenChats = [
  chat('Morning news digest', 0, ['Run the digest.', 'Five headlines were sent.'], agentRun('success')),
  chat('Morning news digest', 1, ['Run the digest.', 'The feed could not be read.'], agentRun('failure')),
  chat('Old shopping list', 3, ['Milk, eggs, lemons?', 'Noted.'], {
    metadata: { retention: { softDeletedAt: '2026-01-15T09:00:00.000Z' } },
  }),
  chat('New Conversation', 2, []),
];

/**
 * No entry passes extra fields, so these sketches carry just a title, an age and messages, with no
 * reference to a folder, model or agent. The first is 180 minutes old, the last 12 × 1440 + 180 =
 * 17,460.
 */
export const secondUserChats = [
  chat('Gliederung der Masterarbeit', 0, [
    'Wie gliedere ich eine Arbeit über Stadtbäume und Hitze?',
    '1. Fragestellung\n2. Stand der Forschung\n3. Messungen\n4. Ergebnisse\n5. Was die Stadt daraus lernen kann',
  ]),
  chat('Zimtschnecken wie in Göteborg', 2, [
    'Was macht schwedische Zimtschnecken so gut?',
    'Frisch gemörserter **Kardamom** im Teig und Hagelzucker statt Zuckerguss.',
  ]),
  chat('Fahrradtour an der Ostsee', 12, [
    'Schaffe ich Lübeck bis Rostock in drei Tagen?',
    'Gut sogar: etwa 60 Kilometer am Tag, meist flach und mit dem Wind im Rücken.',
  ]),
];
