import { setImmediate as settle } from 'node:timers/promises';
import { afterEach, expect, it, vi } from 'vitest';
import { queryClient } from '@/api/queryClient';
import { runSessionEndCleanups } from '@/api/session/sessionCleanup';
import { findEntry } from '@/core/knowledgebase/knowledgebaseEntry';
import { textTyped, type NoteField, type NoteTexts } from '@/core/knowledgebase/noteDraft';
import { fakeAppState } from '@/platform/appState/appState.fake';
import { fakeKeyValueStore } from '@/platform/keyValueStore/keyValueStore.fake';
import { stubEndpoints } from '@/testing/stubEndpoints';
import { seededRandom } from '@/testing/unreliableNetwork';
import { knowledgebaseQuery } from '@/workspace/workspaceQueries';
import { changeDraft, currentDraft, loadDrafts } from './noteDrafts';
import { saveNote } from './saveNote';

const ENTRIES = '/api/knowledgebase/entries';
const FIELDS: NoteField[] = ['title', 'summary', 'contentMarkdown'];
const CHANGED_ELSEWHERE = expect.stringContaining('changed elsewhere');

const refetch = () => queryClient.fetchQuery({ ...knowledgebaseQuery, staleTime: 0, retry: false }).catch(() => []);
const type = (id: string, field: NoteField, text: string) => changeDraft(id, (draft) => textTyped(draft, field, text));
const listed = (id: string) => findEntry(queryClient.getQueryData(knowledgebaseQuery.queryKey), id);

/** Two notes whose texts all begin with their note's id. Every answer waits until the test lets it go. */
async function openSlowPortal(refusesSave = () => false, onSave = (_id: 'a' | 'b', _texts: NoteTexts) => {}) {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const newNote = (entryId: string) => ({ entryId, title: entryId, summary: entryId, contentMarkdown: entryId });
  const notes = { a: newNote('a'), b: newNote('b') };
  const saved: { id: string; texts: NoteTexts }[] = [];
  const waiting: (() => void)[] = [];
  const later = (answer: Response) => new Promise((resolve) => waiting.push(() => resolve(answer)));
  const patch = (id: keyof typeof notes) => (body: unknown) => {
    if (refusesSave()) return later(Response.json({ error: 'Refused' }, { status: 500 }));
    onSave(id, body as NoteTexts);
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
    while (!(await Promise.race([done, pass(100)]))) waiting.shift()?.();
  }
  await answerUntil(refetch());
  return { notes, saved, waiting, answerUntil };
}

async function pass(ms: number): Promise<false> {
  await vi.advanceTimersByTimeAsync(ms);
  return settle(false);
}

async function startAnotherSession(): Promise<void> {
  await runSessionEndCleanups();
  queryClient.clear();
}

afterEach(async () => {
  vi.useRealTimers();
  await startAnotherSession();
});

it('lists the saved text without a second read', async () => {
  const { answerUntil } = await openSlowPortal();
  type('a', 'title', ' a, corrected ');
  await answerUntil(saveNote('a'));
  expect(listed('a')).toMatchObject({ title: ' a, corrected ' });
  expect(currentDraft('a')).toMatchObject({ texts: { title: ' a, corrected ' } });
});

it('keeps an undo that was made during the save', async () => {
  const { answerUntil } = await openSlowPortal(undefined, () => type('a', 'title', 'a'));
  type('a', 'title', 'a, wrong');
  await answerUntil(saveNote('a'));
  expect([listed('a')?.title, currentDraft('a').texts.title]).toEqual(['a, wrong', 'a']);
});

it('keeps what another browser tab types right after the save', async () => {
  const { answerUntil } = await openSlowPortal(undefined, () => type('a', 'title', 'a, b'));
  type('a', 'title', 'a,');
  await answerUntil(saveNote('a'));
  const [[key, record]] = [...fakeKeyValueStore.entries] as [[string, string]];
  fakeKeyValueStore.entries.set(key, record.replace('a, b', 'a, b, c'));
  await loadDrafts();
  expect(currentDraft('a').texts.title).toBe('a, b, c');
});

it('replaces a text from elsewhere only at the second save, and only the version that the first one found', async () => {
  const { notes, saved, answerUntil } = await openSlowPortal();
  type('a', 'contentMarkdown', 'a!');
  const outcomes: unknown[] = [];
  for (const version of ['a on the web', 'a on the web, again', 'a on the web, again']) {
    notes.a.contentMarkdown = version;
    await answerUntil(
      saveNote('a').then(
        (isSaved) => outcomes.push(isSaved),
        (error: Error) => outcomes.push(error.message),
      ),
    );
    expect(currentDraft('a').texts.contentMarkdown).toBe('a!');
  }
  expect(outcomes).toEqual([CHANGED_ELSEWHERE, CHANGED_ELSEWHERE, true]);
  expect(saved).toHaveLength(1);
});

it('saves a note while the save of another one hangs, and no slow read brings the old list back', async () => {
  const { waiting, answerUntil } = await openSlowPortal();
  type('a', 'title', 'a, hanging');
  void saveNote('a').catch(() => {});
  await settle();
  waiting.length = 0;

  type('b', 'title', 'b, corrected');
  const saving = saveNote('b');
  await settle();
  const slowRead = refetch();
  await settle();
  const [answerSlowRead] = waiting.splice(1, 1);
  await answerUntil(saving);
  answerSlowRead?.();
  await slowRead;
  expect(listed('b')).toMatchObject({ title: 'b, corrected' });
});

it('keeps edits for the next session, until the portal has them', async () => {
  const { notes, answerUntil } = await openSlowPortal();
  type('a', 'title', 'a, corrected');
  await startAnotherSession();
  await answerUntil(refetch());
  expect(currentDraft('a')).toMatchObject({ texts: { title: 'a, corrected' }, setFrom: { title: 'a' } });

  notes.a.title = 'a, corrected';
  await answerUntil(refetch());
  fakeAppState.change('background');
  await settle();
  expect(fakeKeyValueStore.entries.size).toBe(0);
});

it.each([1, 2, 3, 4, 5, 6])('loses no text, typed here or elsewhere, and mixes up no notes (seed %i)', async (seed) => {
  const random = seededRandom(seed);
  const pick = <Item>(items: Item[]) => items[Math.floor(random() * items.length)]!;
  /** Texts that the user has seen or been told of. All others must not be replaced. */
  const known = new Set<string>(['a', 'b']);
  const replacedUnseen: string[] = [];
  const portal = await openSlowPortal(
    () => random() < 0.2,
    (id, texts) => {
      for (const field of FIELDS) {
        const stored = portal.notes[id][field];
        if (stored !== texts[field] && !known.has(stored)) replacedUnseen.push(stored);
      }
    },
  );
  const { notes, saved, waiting, answerUntil } = portal;
  const running: Promise<unknown>[] = [];
  const typed = { a: new Map<NoteField, string>(), b: new Map<NoteField, string>() };
  /** The editor starts no second save of a note during the first. */
  const saving = new Set<string>();

  function typeSomething(step: number): void {
    const id = pick(['a', 'b'] as const);
    const field = pick(FIELDS);
    known.add(currentDraft(id).texts[field]);
    typed[id].set(field, `${id} typed ${step}`);
    known.add(`${id} typed ${step}`);
    type(id, field, `${id} typed ${step}`);
  }
  function changeElsewhere(step: number): void {
    const id = pick(['a', 'b'] as const);
    // A save can't notice a change between its read and its write.
    if (!saving.has(id)) notes[id][pick(FIELDS)] = `${id} from the web ${step}`;
  }
  async function save(): Promise<void> {
    const id = pick(['a', 'b'] as const);
    if (saving.has(id)) return;
    saving.add(id);
    const failure = await saveNote(id).then(
      () => '',
      (error: Error) => error.message,
    );
    saving.delete(id);
    if (failure.includes('changed elsewhere')) {
      for (const field of FIELDS) known.add(listed(id)![field]!);
    }
  }
  const answerOne = () => waiting.splice(Math.floor(random() * waiting.length), 1)[0]?.();
  const actions = [
    typeSomething,
    changeElsewhere,
    answerOne,
    answerOne,
    answerOne,
    () => running.push(refetch()),
    () => running.push(save()),
  ];

  for (let step = 0; step < 400; step += 1) {
    if (step % 100 === 99) {
      await answerUntil(Promise.all(running.splice(0)));
      await startAnotherSession();
      await answerUntil(refetch());
    }
    pick(actions)(step);
    await pass(100);
    for (const id of ['a', 'b'] as const) {
      const { texts } = currentDraft(id);
      const lost = [...typed[id]].filter(
        ([field, text]) => texts[field] !== text && !saved.some((sent) => sent.texts[field] === text),
      );
      expect(lost, `step ${step}`).toEqual([]);
    }
  }
  await answerUntil(Promise.all(running));

  expect(saved.length).toBeGreaterThan(5);
  expect(replacedUnseen).toEqual([]);
  expect(saved.filter(({ id, texts }) => FIELDS.some((field) => !texts[field].startsWith(id)))).toEqual([]);
});
