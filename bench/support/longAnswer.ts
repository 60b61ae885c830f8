function section(number: number): string {
  const rows = Array.from(
    { length: 6 },
    (_, row) => `| Step ${number}.${row} | Reads **${row * 7}** rows | \`index_${row}\` | ${row * 13} ms |`,
  );
  const code = Array.from(
    { length: 9 },
    (_, line) => `  const part${line} = await read(source, { offset: ${line * number} });`,
  );
  const sentence = `A query that *filters* on one column and sorts on another can use **one index** for both, see \`plan ${number}\`. `;
  return [
    `## Section ${number}`,
    sentence.repeat(4),
    ['| Step | Work | Index | Time |', '|---|---|---|---:|', ...rows].join('\n'),
    '1. Measure first.\n2. Change **one** thing:\n   - the index\n   - or the query\n3. Read the [manual](https://manual.example/).',
    ['```ts', `async function load${number}() {`, ...code, '}', '```'].join('\n'),
  ].join('\n\n');
}

/** Markdown of exactly `length` characters with headings, prose, tables, lists and code. */
export function longAnswer(length: number): string {
  let text = '';
  for (let number = 1; text.length < length; number++) text += `${section(number)}\n\n`;
  return text.slice(0, length);
}
