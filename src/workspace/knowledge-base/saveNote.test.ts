import { setImmediate as settle } from 'node:timers/promises';
import { afterEach, expect, it, vi } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { runSessionEndCleanups } from '@/api/session/sessionCleanup';
import { textTyped, type NoteField, type NoteTexts } from '@/core/knowledgebase/noteDraft';
import { stubEndpoints } from '@/testing/stubEndpoints';
import { seededRandom } from '@/testing/unreliableNetwork';
import { knowledgebaseQuery } from '@/workspace/workspaceQueries';
import { changeDraft, currentDraft, holdDraft } from './noteDrafts';
import { saveNote } from './saveNote';

const ENTRIES = '/api/knowledgebase/entries';
const FIELDS: NoteField[] = ['title', 'summary', 'contentMarkdown'];

const refetch = () => queryClient.fetchQuery({ ...knowledgebaseQuery, staleTime: 0, retry: false }).catch(() => []);
const type = (id: string, field: NoteField, text: string) => changeDraft(id, (draft) => textTyped(draft, field, text));

/** Two notes whose texts all begin with their note's id. Every answer waits until the test lets it go. */
async function openSlowPortal(refusesSave = () => false) {
  const newNote = (entryId: string) => ({ entryId, title: entryId, summary: entryId, contentMarkdown: entryId });
  const notes = { a: newNote('a'), b: newNote('b') };
  const saved: { id: string; texts: NoteTexts }[] = [];
  const waiting: (() => void)[] = [];
  const later = (answer: Response) => new Promise((resolve) => waiting.push(() => resolve(answer)));
  const patch = (id: keyof typeof notes) => (body: unknown) => {
    if (refusesSave()) return later(Response.json({ error: 'Refused' }, { status: 500 }));
    saved.push({ id, texts: body as NoteTexts });
    return later(Response.json(Object.assign(notes[id], body)));
  };
  stubEndpoints({
    [`GET ${ENTRIES}`]: () => later(Response.json({ entries: Object.values(notes) })),
    [`PATCH ${ENTRIES}/a`]: patch('a'),
    [`PATCH ${ENTRIES}/b`]: patch('b'),
  });

  async function answerUntil(work: Promise<unknown>): Promise<void> {
    const done = work.then(() => true);
    while (!(await Promise.race([done, settle(false)]))) waiting.shift()?.();
  }
  await answerUntil(refetch());
  return { notes, saved, waiting, answerUntil };
}

afterEach(async () => {
  vi.useRealTimers();
  await runSessionEndCleanups();
  queryClient.clear();
});

it('shows the saved text until the list has it, and "Saved" for a moment longer', async () => {
  const { notes, answerUntil } = await openSlowPortal();
  const release = holdDraft('a');
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  type('a', 'title', ' a, corrected ');
  await answerUntil(saveNote('a'));
  expect(currentDraft('a')).toMatchObject({ texts: { title: ' a, corrected ' }, status: { kind: 'success' } });

  notes.a.title = 'a, changed on the web';
  await answerUntil(refetch());
  expect(currentDraft('a')).toMatchObject({ texts: { title: 'a, changed on the web' }, status: { kind: 'success' } });

  await vi.advanceTimersByTimeAsync(3000);
  expect(currentDraft('a').status).toBeUndefined();
  release();
});

it('sends nothing when the session ends during the fresh read', async () => {
  const { saved, answerUntil } = await openSlowPortal();
  type('a', 'title', 'a, corrected');
  const saving = saveNote('a');
  await settle();
  await runSessionEndCleanups();
  await answerUntil(saving);
  expect(saved).toEqual([]);
  expect(currentDraft('a')).toMatchObject({ texts: { title: 'a' }, status: undefined });
});

it.each([1, 2, 3, 4, 5, 6])('loses no typed text and sends none to another note (seed %i)', async (seed) => {
  const random = seededRandom(seed);
  const pick = <Item>(items: Item[]) => items[Math.floor(random() * items.length)]!;
  const { notes, saved, waiting, answerUntil } = await openSlowPortal(() => random() < 0.2);
  const running: Promise<unknown>[] = [];
  let shown: 'a' | 'b' = 'a';
  let release = holdDraft(shown);
  const typed = new Map<NoteField, string>();

  function typeSomething(step: number): void {
    const field = pick(FIELDS);
    typed.set(field, `${shown} typed ${step}`);
    type(shown, field, `${shown} typed ${step}`);
  }
  function switchNote(): void {
    release();
    typed.clear();
    shown = shown === 'a' ? 'b' : 'a';
    release = holdDraft(shown);
  }
  const answerOne = () => waiting.splice(Math.floor(random() * waiting.length), 1)[0]?.();
  const actions = [
    typeSomething,
    switchNote,
    answerOne,
    answerOne,
    (step: number) => (notes[shown][pick(FIELDS)] = `${shown} from the web ${step}`),
    () => running.push(refetch()),
    () => running.push(saveNote(shown)),
  ];

  for (let step = 0; step < 400; step += 1) {
    pick(actions)(step);
    await settle();
    const { texts } = currentDraft(shown);
    const lost = [...typed].filter(
      ([field, text]) => texts[field] !== text && !saved.some((save) => save.texts[field] === text),
    );
    expect(lost, `step ${step}`).toEqual([]);
  }
  await answerUntil(Promise.all(running));
  release();

  expect(saved.length).toBeGreaterThan(5);
  expect(saved.filter(({ id, texts }) => FIELDS.some((field) => !texts[field].startsWith(id)))).toEqual([]);
});
