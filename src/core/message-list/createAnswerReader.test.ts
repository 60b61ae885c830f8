import { expect, test } from 'vitest';
import { createAnswerReader } from './createAnswerReader';

const text = (value: string) => ({ type: 'text', text: value });
const PAGE = '```tool\ntool_name: webget\noutput: ';
const FINAL = '<|start|>assistant<|channel|>final<|message|>';
const ABOUT_MARKUP = 'First `<think>`, then:\n```html\n<tool_call>\n[MEDIA:image:1]\n```\nYes';
const SHOWN_TOOL = '```tool\ntool_name: fan_out\noutput: |-\n  [MEDIA:image:1]\n  ```\n  Sign in\n```\nYes';
const image = (runId: string) => ({ type: 'media', mediaType: 'image', runId });

test.each([
  ['assistant', '<think>Hm</think>Yes', [text('Yes')]],
  ['assistant', '<think>Still open', []],
  ['assistant', `${PAGE}"\`\`\` Sign in <think>"\n\`\`\`Yes`, [text('Yes')]],
  ['assistant', `${PAGE}|-\n  \`\`\`\n  Sign in\n\`\`\`\noutput:\n  <think>\nYes`, [text('Yes')]],
  ['assistant', `<think>Hm${PAGE}</think>Sign in\n\`\`\`\n\`</think>\`</think>Yes`, [text('Yes')]],
  ['assistant', `${PAGE}"\`\`\` Sign in`, []],
  ['assistant', `${PAGE}1\`\`\`Yes`, [text('Yes')]],
  ['assistant', `${PAGE}"\`\`\`"\`\`\`\n${PAGE}|-\n  \`\`\`\n  1\`\`\`\nYes`, [text('Yes')]],
  ['assistant', `${PAGE}\n- \`\`\`js\n- <think>\n\`\`\`\nYes`, [text('Yes')]],
  ['assistant', `${PAGE}\`\`\`js\n---\ntool_name: webget\noutput: <think>\n\`\`\`\nYes`, [text('Yes')]],
  ['assistant', `Run:\`\`\`sh\n\`\`\`\nHm.${PAGE}1\n\`\`\`\nYes`, [text('Run:```sh\n```\nHm.\nYes')]],
  ['assistant', `  ${PAGE}1\n\`\`\`\nYes`, [text('Yes')]],
  ['assistant', `<|channel|>analysis<|message|>Hm${PAGE}${FINAL}\n\`\`\`\n${FINAL}Yes`, [text('Yes')]],
  ['assistant', '```py\na("```")\n```\n<think>Hm `a`</think>`b`', [text('```py\na("```")\n```\n`b`')]],
  ['assistant', `Hm.${SHOWN_TOOL}`, [text(`Hm.\n${SHOWN_TOOL.replace(/^```/gm, '````')}`)]],
  ['assistant', ABOUT_MARKUP, [text(ABOUT_MARKUP)]],
  ['assistant', 'Here [MEDIA:image: 7 ] it is\n', [text('Here '), image('7'), text(' it is')]],
  ['assistant', '[MEDIA:image:1] \n [MEDIA:image:2]', [image('1'), image('2')]],
  ['assistant', '[MEDIA:Image:1] [MEDIA:image:]', [text('[MEDIA:Image:1] [MEDIA:image:]')]],
  ['system', '<think>Hm</think>[MEDIA:image:1]', [text('<think>Hm</think>[MEDIA:image:1]')]],
])('what a message of the %s shows of %j', (role, raw, parts) => {
  expect(createAnswerReader()(raw, { role, isStreaming: false }).parts).toEqual(parts);
});

test('a media call awaits nothing once its marker follows it', () => {
  const raw = '<internal_tool>{"tool":"generate_image"}</internal_tool>\n[MEDIA:image:1]\n';
  expect(createAnswerReader()(raw, { role: 'assistant', isStreaming: false }).awaitsMedia).toBe(false);
});
