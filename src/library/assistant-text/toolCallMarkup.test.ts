import { expect, it } from 'vitest';
import { detectIncompleteInternalToolTag, stripInternalToolTagsForDisplay } from './internalToolTags';
import {
  isOrphanFenceGlueFragment,
  stripNonCanonicalToolCallMarkup,
  textMayContainNonCanonicalToolCallMarkup,
} from './toolCallMarkup';

it.each([
  ['[<|tool_call_start|>f(1)<|redacted_tool_call_end_kimi|>].', ''],
  ['A<|tool_call_start|>f(', 'A<|tool_call_start|>f(', 'A'],
  ['A<|tool_call', 'A<|tool_call', 'A'],
  ['A<|red', 'A<|red', 'A'],
  ['A<|tool_call_end|>B', 'AB'],
  ['A<Tool_Call>{}</tool_call>B<tool_calls>[]</tool_calls>C', 'ABC'],
  ['A<tool_call>1</tool_call>B<tool_call>2', 'AB'],
  ['A<|tool_call>call:f{}<tool_call|>B', 'AB'],
  ['A<search_pasted_content query="b" />C', 'AC'],
  ['A\n ]\n]`\n"]\nB\n```\n]\n```', 'A\n\nB\n```\n]\n```'],
])('takes the calls out of %j', (text, rest, masked = rest) => {
  expect(stripNonCanonicalToolCallMarkup(text)).toBe(rest);
  expect(stripNonCanonicalToolCallMarkup(text, { maskIncomplete: true })).toBe(masked);
});

it.each([
  ['A<internal_tool>{}</internal_tool>B<internal_tool>{', 'AB<internal_tool>{', 'A<internal_tool>{}</internal_tool>B'],
  ['A <internal_tool', 'A <internal_tool', 'A '],
  ['A <intern', 'A <intern'],
  ['A\n"size": 1}</internal_tool>B', 'A\nB'],
  ['`<internal_tool>{}</internal_tool>`', '`<internal_tool>{}</internal_tool>`'],
])('takes the internal tags out of %j', (text, rest, contentBefore = text) => {
  expect(stripInternalToolTagsForDisplay(text)).toBe(rest);
  expect(detectIncompleteInternalToolTag(text)).toEqual({ isIncomplete: contentBefore !== text, contentBefore });
});

it('recognises tool-call markup and glue fragments', () => {
  const texts = ['a </TOOL_CALL>', '<|tool_call>', '<|tool_call_end|', '<search_pasted_content/>', '<tool_caller>', ''];
  expect(texts.map(textMayContainNonCanonicalToolCallMarkup)).toEqual([true, true, true, true, false, false]);
  expect([null, ' ]` ', ']]]', 'a'].map(isOrphanFenceGlueFragment)).toEqual([true, true, false, false]);
});
