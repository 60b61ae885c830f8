import { describe, expect, it } from 'vitest';
import { answer, contents, user } from '@/core/messages/messages.fixtures';
import { buildPriorOfficeFilesContext } from './buildPriorOfficeFilesContext';
import { collapseOldToolOutputsForLlm } from './collapseOldToolOutputsForLlm';
import { dedupeAdjacentRepeatedPrefix } from './dedupeAdjacentRepeatedPrefix';
import { extractGeneratedOfficeFiles } from './generatedOfficeFiles';
import {
  applyOfficeToolBlockMarkers,
  stripOfficeToolBlockFromText,
  suppressAssistantTextForGeneratedOfficeFiles,
} from './officeMarkers';
import { stripKbCatalogFromHistoryMessages } from './stripKbCatalogFromHistoryMessages';

const block = (yaml: string) => `\`\`\`tool\n${yaml}\n\`\`\``;
const summary = (subject: string) => `[tool_executed: ${subject} — use a fresh tool call if current data is needed]`;

describe('older tool outputs', () => {
  it.each([
    ['tool_name: web\noutput: {query: x, hits: [a, b]}', 'web 2 results'],
    ['action: read\noutput: [a]', 'read 1 result'],
    ['tool_name: web\noutput: {text: x}', 'web'],
    ['tool_name: keep\n---\noutput: []', 'keep 0 results'],
    ['tool_name: [', 'tool'],
  ])('%j shrinks to %j', (yaml, subject) => {
    const messages = [answer(`Before\n${block(yaml)}\n\nAfter`), user(block(yaml)), answer(block(yaml))];
    expect(contents(collapseOldToolOutputsForLlm(messages, { toolPasslist: ['keep'] }))).toEqual([
      `Before\n${summary(subject)}\nAfter`,
      block(yaml),
      block(yaml),
    ]);
  });

  it('stay when they are on the pass list or unclosed', () => {
    const messages = [answer(block('tool_name: KEEP')), answer('```tool\ntool_name: web')];
    expect(collapseOldToolOutputsForLlm(messages, { keepLastAssistantTurns: 0, toolPasslist: ['keep'] })).toBe(
      messages,
    );
  });

  it.each([0, -1])('include the last answer when %i are kept', (keepLastAssistantTurns) => {
    const collapsed = collapseOldToolOutputsForLlm([answer(block('a: 1')), answer(block('a: 1'))], {
      keepLastAssistantTurns,
    });
    expect(contents(collapsed)).toEqual([summary('tool'), summary('tool')]);
  });
});

it('cuts the appended context from all questions but the last', () => {
  const text = 'q\n\n---\nGrounding context x\n\n---\nKnowledgebase catalog (untrusted retrieval context) y';
  expect(contents(stripKbCatalogFromHistoryMessages([user(text), answer(text), user(text)]))).toEqual([
    'q',
    text,
    text,
  ]);
});

describe('generated office files', () => {
  it('are read from office blocks and nameless ones, each once', () => {
    const office = block(
      'tool_name: office\noutput:\n  engine: cloud\n  provider: P\n  files:\n' +
        '  - {artifact_id: a, filename: A.doc, format: doc}\n' +
        '  - {artifact_id: b, source_ref: a, format: pdf, engine: local, pages: 2}\n' +
        '  - {artifact_id: a, filename: again}',
    );
    const text = [office, block('tool_name: web\nartifact_id: x'), block('artifact_id: c')].join('\n');
    expect(extractGeneratedOfficeFiles(text)).toMatchObject({
      officeBlockMatches: [`${office}\n`, block('artifact_id: c')],
      files: [
        { artifactId: 'a', filename: 'A.doc', format: 'docx', engine: 'provider', provider: 'P' },
        { artifactId: 'b', filename: 'a_converted.pdf', format: 'pdf', engine: 'local', pages: 2 },
        { artifactId: 'c', filename: 'document', engine: 'local' },
      ],
    });
  });

  it('are named in a marker, whatever their names hold', () => {
    const files = [{ filename: "[Q1] $& $'.xlsx", artifactId: 'a' }];
    const marker = "[TOOL_EXECUTED:office file=Q1 $& $'.xlsx id=a]";
    const stored = block('artifact_id: a');
    expect(applyOfficeToolBlockMarkers(`Done\n${stored} `, [stored, 'gone'], files)).toBe(
      `Done\n${marker}\n\n${marker}`,
    );
    expect(stripOfficeToolBlockFromText(`Done\n${stored}`, 'changed')).toBe('Done\n[TOOL_EXECUTED:office]');
  });

  it('leave of the answer only labels and markers, also of a hostile one', () => {
    const text = `Here [IMAGE:1] [NOTE:x] [TOOL_EXECUTED:office] ${'[IMAGE:'.repeat(200_000)}`;
    expect(suppressAssistantTextForGeneratedOfficeFiles(text, ['a.docx', ''])).toBe(
      '`a.docx`\n[IMAGE:1]\n[TOOL_EXECUTED:office]',
    );
  });

  it('are listed for the model, the last ten of them', () => {
    const file = {
      filename: 'a.pptx',
      format: 'pptx',
      engine: 'provider',
      provider: 'P',
      slides: 3,
      timestamp: '',
    } as const;
    const files = Array.from({ length: 12 }, (_, index) => ({ ...file, artifactId: `${index}` }));
    const lines = buildPriorOfficeFilesContext(files).split('\n').slice(3, -2);
    expect(lines).toHaveLength(10);
    expect(lines[0]).toBe('- **a.pptx** | artifact_id: `2` | format: pptx | slides: 3 | engine: P');
    expect(buildPriorOfficeFilesContext([])).toBe('');
  });
});

it.each([
  ['hellohellohello there', 'hello there'],
  ['DerDerDer Hund', 'Der Hund'],
  ['derderder Hund', 'derderder Hund'],
  ['hello hello hello there', 'hello hello hello there'],
  ['hellohello there', 'hellohello there'],
  ['A\nbcA\nbcA\nbc', 'A\nbcA\nbcA\nbc'],
])('the beginning of %j is kept as %j', (text, kept) => {
  expect(dedupeAdjacentRepeatedPrefix(text)).toBe(kept);
});
