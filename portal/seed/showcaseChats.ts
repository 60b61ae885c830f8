/*
 * Builds the demo chats that each show one feature, such as branches, metrics, Markdown,
 * reasoning, files or a draft. Sketches with fixed content are constants, while those that hold
 * computed timestamps are built by functions on each call. In each sketch with messages, questions
 * and answers alternate, beginning with a question. showcaseChats gathers them all into one list
 * for the caller to turn into conversations.
 */
import { calculatorBlock, codeBlock } from '../chat/toolBlocks.ts';
import { agentRunChat } from './agentRunChat.ts';
import type { ConversationSketch } from './buildConversation.ts';
import { DAY, DEMO_CHATS, DEMO_FOLDERS, HOUR, minutesAgoIso, seedId } from './ids.ts';

/**
 * The smallest form of a sketch: plain strings for messages, with no folder, model or plugins.
 */
const short: ConversationSketch = {
  id: DEMO_CHATS.short,
  title: 'Boiling an egg',
  minutesAgo: 2,
  messages: [
    'How many minutes for a soft-boiled egg straight from the fridge?',
    '**Six and a half minutes** in gently boiling water, then half a minute in cold. The white is set and the yolk still runs.',
  ],
};

/**
 * Shows both kinds of branching. The first question has two earlier wordings, each paired with the
 * answer it got, so an entry in its "earlier" list holds two messages. The last answer has two
 * earlier attempts by other models, so an entry there holds just one. Model ids sit on the single
 * answers because each attempt names a different one.
 */
const branched: ConversationSketch = {
  id: DEMO_CHATS.branched,
  title: 'Sorting in TypeScript',
  folderId: DEMO_FOLDERS.work,
  minutesAgo: 2 * HOUR,
  messages: [
    {
      text: 'How do I sort an array of users by last name in TypeScript, without changing the original?',
      earlier: [
        ['How do I sort an array?', 'Call `sort` with a comparison: `numbers.sort((a, b) => a - b)`.'],
        [
          'How do I sort an array of objects?',
          'Compare the field you care about: `users.sort((a, b) => a.age - b.age)`.',
        ],
      ],
    },
    `Copy first, then sort the copy:\n\n${codeBlock('ts', 'const sorted = [...users].sort((a, b) => a.lastName.localeCompare(b.lastName));')}`,
    'And how do I get "Plan 2" before "Plan 10"?',
    {
      modelId: 'claude-opus-4-8',
      text: `Use a collator that reads digits as numbers, and make it once:\n\n${codeBlock('ts', "const { compare } = new Intl.Collator('en', { numeric: true });\nconst sorted = [...titles].sort(compare);")}`,
      earlier: [
        [{ modelId: 'gpt-5.4', text: 'Pass the option `numeric: true` to `localeCompare`.' }],
        [{ modelId: 'qwen3-coder', text: 'That is called *natural order*. `Intl.Collator` has it built in.' }],
      ],
    },
  ],
};

/**
 * Lists the timed steps of one answer in the order they ran. A toolExecution of 0 leaves the tool
 * step out entirely. phases(2600, 4200, 750) gives durations of 420, 2600, 750 and 4200, while
 * phases(900, 1800) gives just 420, 900 and 1800. The tool step carries a type but no phase, so
 * code that reads the list can't count on a phase being there.
 */
function phases(thinking: number, streaming: number, toolExecution = 0) {
  return [
    { phase: 'ttft', type: 'api_call', duration: 420 },
    { phase: 'reasoning', type: 'thinking', duration: thinking, metadata: { thinkBlocks: 1 } },
    ...(toolExecution > 0 ? [{ type: 'tool_execution', duration: toolExecution }] : []),
    { phase: 'streaming', type: 'api_call', duration: streaming },
  ];
}

/**
 * The calculator result is written by hand, not computed, so the expression, the result and the
 * table must be changed together. Gas is 18000 * 0.11 = 1980. The heat pump needs 18000 * 0.9 =
 * 16200 kWh of heat, which at 3.5 takes about 4629 kWh of electricity and costs 1296. In each
 * answer the streamingDuration equals the second argument of phases. The last answer adds a
 * research step behind the usual ones.
 */
const statistics: ConversationSketch = {
  id: DEMO_CHATS.statistics,
  title: 'Heat pump or gas boiler',
  minutesAgo: 3 * HOUR,
  plugins: ['python-calculator'],
  messages: [
    'Our boiler is 24 years old and we use 18,000 kWh of gas a year. Does a heat pump make sense?',
    {
      modelId: 'gpt-5.4',
      text: 'Probably. It depends on one thing: whether your radiators keep the house warm with water at **55 °C or less**. Turn the boiler down to that on a cold day and see.',
      completion_tokens: 48,
      streamingDuration: 1800,
      processing_metrics: phases(900, 1800),
    },
    { text: 'Calculate the yearly cost: gas is 11 cents, electricity 28.', plugins: ['python-calculator'] },
    {
      modelId: 'claude-opus-4-8',
      text: `${calculatorBlock('18000 * 0.11, 18000 * 0.9 / 3.5 * 0.28', '(1980.0, 1296.0)')}\n\n| | A year |\n|---|---:|\n| Gas | €1,980 |\n| Heat pump | €1,296 |\n\nThat assumes a 90 % efficient boiler and 3.5 kWh of heat for each kWh of electricity.`,
      completion_tokens: 112,
      streamingDuration: 4200,
      plugins: ['python-calculator'],
      processing_metrics: phases(2600, 4200, 750),
    },
    'What should I ask the installer?',
    {
      modelId: 'gemini-3.5-flash',
      text: '1. Will you calculate the heat load room by room?\n2. Which radiators need replacing?\n3. How loud is it at the neighbour’s window?',
      completion_tokens: 36,
      streamingDuration: 900,
      processing_metrics: [...phases(300, 900), { phase: 'research', type: 'research', duration: 1500 }],
    },
  ],
};

/**
 * Puts headings, a table, a code block, nested lists, a quote, a rule and a link into one answer.
 * The text starts at the left margin because indentation inside a template literal becomes part of
 * the string, and Markdown would read deep indentation as code. Backticks that belong to the text
 * are escaped so that they don't end the literal. This chat is also one of those shared by
 * seedWorkspace.
 */
const markdown: ConversationSketch = {
  id: DEMO_CHATS.markdown,
  title: 'Postgres index cheat sheet',
  folderId: DEMO_FOLDERS.work,
  minutesAgo: DAY + 2 * HOUR,
  messages: [
    'Give me a one-page cheat sheet on Postgres indexes.',
    `# Postgres indexes

## Which kind

| Kind | Good for | Example |
|---|---|---|
| B-tree | Equality, ranges, sorting | \`created_at > now()\` |
| GIN | Arrays, JSON, full text | \`tags @> '{urgent}'\` |
| BRIN | Huge tables in time order | Logs |

## Making one

${codeBlock('sql', "CREATE INDEX CONCURRENTLY orders_open_idx\n  ON orders (customer_id, created_at DESC)\n  WHERE status = 'open';")}

### Rules of thumb

1. Columns compared with \`=\` come **first**.
2. Check with \`EXPLAIN ANALYZE\`:
   - *Index Scan*: it is used
   - *Seq Scan*: it isn’t, which is fine for a small table

> Every index slows down every write. Drop the ones nobody reads.

---

More in the [manual](https://www.postgresql.org/docs/current/indexes.html).`,
  ],
};

/**
 * Used twice in the chat below, inside the think tags and in the reasoning trace, so that both
 * hold the same words.
 */
const RIDDLE_REASONING =
  'I don’t know which guard I am asking, so the question must pass through both. One truth and one lie always give a lie, whichever comes first. So the door that is named is the wrong one.';

/**
 * The model is set once for the whole chat here, not on the answer. The reasoning is carried both
 * inline in the text and as metadata with a duration.
 */
const reasoning: ConversationSketch = {
  id: DEMO_CHATS.reasoning,
  title: 'The two-door riddle',
  modelId: 'gpt-5.6-sol',
  minutesAgo: 2 * DAY,
  messages: [
    'Two doors, two guards. One always lies, one never does, and I get one question. What do I ask?',
    {
      text: `<think>\n${RIDDLE_REASONING}\n</think>\n\nAsk either guard: **“Which door would the other guard say is safe?”** Then take the other door.`,
      metadata: { reasoningTrace: { text: RIDDLE_REASONING, durationMs: 5200 } },
    },
  ],
};

/**
 * Pairs are separated by a bar or a line break, and an equals sign parts English from Portuguese.
 * None of these characters may occur inside a phrase. The lines must not be indented or end in a
 * space, since nothing is trimmed and the blanks would show up in the messages.
 */
const PHRASES = `good morning=bom dia|good afternoon=boa tarde|good night=boa noite|thank you=obrigada|please=por favor
excuse me=com licença|sorry=desculpe|see you later=até logo|my name is Ada=chamo-me Ada|I don’t understand=não percebo
more slowly=mais devagar|how much is it=quanto custa|the bill=a conta|a table for two=uma mesa para dois|breakfast=o pequeno-almoço
a coffee=um café|still water=água sem gás|it was delicious=estava delicioso|the train=o comboio|the bus=o autocarro
the tram=o elétrico|a ticket=um bilhete|to the left=à esquerda|to the right=à direita|straight on=sempre em frente
the beach=a praia|open=aberto|closed=fechado|tomorrow=amanhã|have a good trip=boa viagem`;

/**
 * Each of the 30 pairs becomes a question and an answer, which makes 60 messages.
 */
const long: ConversationSketch = {
  id: DEMO_CHATS.long,
  title: 'Portuguese practice',
  folderId: DEMO_FOLDERS.travel,
  minutesAgo: 8 * DAY,
  messages: PHRASES.split(/[|\n]/).flatMap((pair) => {
    // "the bill=a conta" becomes the question “the bill” and the answer “a conta”. A pair without
    // an equals sign would leave the second part undefined, and that word would be printed in the
    // answer.
    const [english, portuguese] = pair.split('=');
    return [`How do I say “${english}”?`, `In Portugal, “${english}” is **${portuguese}**.`];
  }),
};

/**
 * Derives believable sizes from the token count: 1840 tokens give 110,400 bytes, 7,360 characters
 * and 1,288 words. The position becomes part of the file id, so it has to differ between all
 * callers, and positions 1 to 3 are taken in these sketches. The text stays empty although the
 * counts say otherwise.
 */
function storedFile(position: number, source: string, filetype: string, token_count: number) {
  const sizes = { filesize: token_count * 60, char_count: token_count * 4, word_count: Math.round(token_count * 0.7) };
  const metadata = { source, filetype, token_count, ...sizes, processing_mode: 'secure' };
  return { file_id: seedId(11, position), text: '', metadata };
}

function withFiles(): ConversationSketch {
  const fileContents = [
    storedFile(1, 'Q3 figures.csv', 'text/csv', 1840),
    storedFile(2, 'Q2 report.pdf', 'application/pdf', 5210),
  ];
  // The same age as the chat itself, so the attached files and the detected entity carry a time
  // that fits it.
  const timestamp = minutesAgoIso(5 * HOUR);
  // One object feeds both the question's text and its entity list, so the address found is sure to
  // occur in the message.
  const entity = { text: 'mara.keller@example.org', replacementId: 'EMAIL_1', type: 'EMAIL', source: 'pattern' };
  // The question describes its attachments twice, and "files" is derived from fileContents so that
  // ids, names and token counts agree. The counts and types beside the entity are written by hand
  // and must follow it if more entities are added. The last answer breaks off in mid-sentence on
  // purpose: it is marked as interrupted by the user.
  return {
    id: DEMO_CHATS.files,
    title: 'Quarterly report',
    folderId: DEMO_FOLDERS.work,
    minutesAgo: 5 * HOUR,
    messages: [
      {
        text: `Compare these two quarters and draft a summary for ${entity.text}.`,
        fileContents,
        files: fileContents.map(({ file_id, metadata: { source, token_count } }) => ({
          filename: source,
          token_count,
          timestamp,
          full_text_representation: '',
          file_id,
        })),
        mentions: [{ id: seedId(10, 3), namespace: 'knowledgebase', title: 'Tone of voice' }],
        orvaneMetadata: {
          encrypted: true,
          entities: [entity],
          entitiesDetected: 1,
          types: ['EMAIL'],
          processingTimeMs: 12,
          timestamp,
        },
      },
      {
        text: 'Revenue rose **8 %** to €2.4 million, mostly from renewals. Costs stayed flat. The one worry is support: tickets are up by a third since the August release.',
        processing_metrics: phases(1400, 2300),
        privacyData: {
          orvaneActive: true,
          encryptionLevel: 'full',
          externalServicesUsed: [{ service: 'Language model', purpose: 'Answer', dataShared: 'Pseudonymised text' }],
          groundingUsed: false,
        },
      },
      'Now a version for the whole company.',
      {
        text: 'Dear all,\n\nThe third quarter was our best so far, and that is mostly down to',
        durableStreamingStatus: 'interrupted',
        metadata: { interrupted_by_user: true },
      },
    ],
  };
}

/**
 * A chat with no messages whose content lives in the draft. The title repeats the prompt, and both
 * times are one day back. The mention names another demo chat by id with its title typed out, so a
 * new title there has to be copied here.
 */
function parkedDraft(): ConversationSketch {
  return {
    id: DEMO_CHATS.draft,
    title: 'Ask about the train times',
    minutesAgo: DAY,
    messages: [],
    metadata: { is_draft: true },
    draft: {
      prompt_text: 'Ask about the train times',
      updated_at: minutesAgoIso(DAY),
      version: 1,
      mentions: [{ id: DEMO_CHATS.tools, namespace: 'chats', title: 'Trip to Lisbon' }],
      file_contents: [storedFile(3, 'Sintra timetable.pdf', 'application/pdf', 620)],
    },
  };
}

export function showcaseChats(): ConversationSketch[] {
  // The array is new on each call, but the constant sketches in it are the same objects every
  // time. A caller that changed one would change it for later calls too.
  return [short, branched, statistics, withFiles(), markdown, reasoning, long, parkedDraft(), agentRunChat()];
}
