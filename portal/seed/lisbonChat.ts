/*
 * Builds one long conversation whose answers contain reasoning, a web search, a page fetch, a
 * table and a script. The search, fetch and code pieces are rendered to text first, as the module
 * loads, and then inserted into the answers that need them. Two answers also carry metadata
 * describing the same tool runs, so text and metadata have to be changed together. Plain strings
 * in the message list are turns without metadata, and questions and answers take turns from the
 * first entry on.
 */
import { codeBlock, fetchBlock, searchBlock } from '../chat/toolBlocks.ts';
import type { ConversationSketch } from './buildConversation.ts';
import { DEMO_CHATS, DEMO_FOLDERS, HOUR } from './ids.ts';

/**
 * Used twice in the same answer, inside the think tags of its text and as the text of its
 * reasoningTrace. One constant keeps the two copies identical.
 */
const REASONING = 'She arrives on a Thursday with luggage. Fares change, so I should look them up instead of guessing.';

/**
 * Each row holds title, address and snippet, and the map adds the scheme to the address. Title and
 * snippet fall back to an empty string, but the address has no default, so a row must not leave it
 * out. The five rows match count: 5 in the toolActivity of the answer that shows them.
 */
const SEARCH = searchBlock(
  'Lisbon airport to Alfama by public transport',
  [
    ['From the airport into town', 'example.org/lisbon/airport', 'The red metro line starts below Terminal 1.'],
    ['Tickets and day passes', 'example.com/lisbon/fares', 'One rechargeable card covers metro, tram and bus.'],
    ['Alfama with luggage', 'example.net/alfama', 'Expect steps and cobbles; two public lifts help.'],
    ['Taxi or metro?', 'example.org/lisbon/taxi', 'A taxi takes about twenty minutes outside rush hour.'],
    ['Santa Apolónia station', 'example.com/santa-apolonia', 'The end of the blue line, at the foot of Alfama.'],
  ].map(([title = '', address, snippet = '']) => ({ title, href: `https://${address}`, snippet })),
);

/**
 * The third page has no title and a 404 status, which is why the answer below says that the
 * castle's page could not be loaded. It still counts as fetched: the matching toolActivity says 3,
 * not 2.
 */
const FETCH = fetchBlock([
  {
    url: 'https://example.org/lisbon/tile-museum',
    title: 'Tile museum: opening hours',
    text: 'Open Tuesday to Sunday, 10:00 to 18:00.',
    statusCode: 200,
  },
  {
    url: 'https://example.com/lisbon/monastery',
    title: 'Visiting the monastery',
    text: 'Closed on Mondays. Timed tickets are sold online.',
    statusCode: 200,
  },
  { url: 'https://example.net/lisbon/castle-hours', text: 'Not found', statusCode: 404 },
]);

/**
 * The braces in the Python f-string survive because a template literal only replaces those that
 * follow a dollar sign. Run by hand, Ada paid 429.60 and Jonas 122.70, together 552.30, so the
 * share is 276.15: Ada gets back 153.45 and Jonas owes 153.45.
 */
const SPLIT_SCRIPT = codeBlock(
  'python',
  `from collections import defaultdict

expenses = [
    ("Ada", "Flat in Alfama", 420.00),
    ("Jonas", "Dinner on Thursday", 68.50),
    ("Jonas", "Train and palace tickets for the day in Sintra, bought at the station", 54.20),
    ("Ada", "Pastries", 9.60),
]

paid = defaultdict(float)
for person, _, amount in expenses:
    paid[person] += amount

share = sum(paid.values()) / len(paid)
for person, amount in paid.items():
    verb = "gets back" if amount > share else "owes"
    print(f"{person} {verb} {abs(amount - share):.2f} EUR")`,
);

/**
 * The plugins listed here are the two that toolActivity names further down. The closing plan
 * starts at the left margin because spaces inside a template literal become part of the text, and
 * indented Markdown can turn into a code block.
 */
export const lisbonChat: ConversationSketch = {
  id: DEMO_CHATS.tools,
  title: 'Trip to Lisbon',
  folderId: DEMO_FOLDERS.travel,
  minutesAgo: HOUR,
  plugins: ['websearch', 'webget'],
  messages: [
    'Jonas and I have four days in Lisbon in May, Thursday to Sunday. Where should we stay?',
    'For a first visit, **Alfama** if you like old lanes and don’t mind steps, or **Príncipe Real** for quiet nights and good cafés. Skip Bairro Alto unless you plan to be up until three.',
    'Alfama it is. How do we get there from the airport?',
    {
      text: `<think>\n${REASONING}\n</think>\n\n${SEARCH}\n\nTake the **red metro line** to São Sebastião and change to the blue line for *Santa Apolónia*: about 45 minutes. With two suitcases I would take a taxi, since the last stretch is uphill on cobbles.`,
      metadata: {
        reasoningTrace: { text: REASONING, startedAt: 1, durationMs: 2400 },
        toolActivity: [
          { id: 'search', toolName: 'websearch', status: 'done', count: 5, startedAt: 2, durationMs: 1300 },
        ],
      },
    },
    'Are the tile museum, the monastery and the castle open on Sunday?',
    {
      text: `${FETCH}\n\nThe museum and the monastery are both open on Sundays; book the monastery ahead. The castle’s page could not be loaded, so check that one at the gate.`,
      metadata: { toolActivity: [{ id: 'fetch', toolName: 'webget', status: 'done', count: 3, durationMs: 2100 }] },
    },
    'Is Sintra worth a whole day?',
    'Yes, and go on **Friday**: weekends are packed. The train from Rossio takes 40 minutes. See two places, not four.',
    'What should we eat?',
    '- *Bacalhau à Brás*: salt cod with egg and potato\n- *Amêijoas à Bulhão Pato*: clams with garlic and coriander\n- *Pastéis de nata*, warm, with cinnamon 🥧',
    'Put it all into a plan, and give me a little script to split the costs afterwards.',
    `## Four days in Lisbon

| Day | Morning | Afternoon | Evening |
|---|---|---|---|
| Thursday | Arrive | Alfama and the castle | Fado |
| Friday | Train to Sintra | Quinta da Regaleira | Early night |
| Saturday | Monastery in Belém | Walk along the river | Clams in Graça |
| Sunday | Tile museum | Last pastries | Fly home |

And for the costs:

${SPLIT_SCRIPT}`,
  ],
};
