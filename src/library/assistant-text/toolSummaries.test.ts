import { expect, it } from 'vitest';
import { parseWebgetPagesFromYaml } from '@/core/web-tools/webgetPages';
import { joinWebgetYamlDocuments, normalizeSummaryToolName, webgetChipShowsErrorDot } from './toolSummaries';

it('sums names up by family', () => {
  const names = ['', 'WebSearch_Email', 'simple_websearch', 'MyWebGet', 'Web_Search'];
  expect(names.map(normalizeSummaryToolName)).toEqual(['tool', 'email', 'websearch', 'webget', 'web_search']);
});

it('joins the fetches of an answer, and shows the dot for a single failed page', () => {
  const body = (status: number) => `url: u\noutput: { text: T, statusCode: ${status} }\n`;
  const pages = parseWebgetPagesFromYaml(joinWebgetYamlDocuments([body(400), ' ', body(399)]));
  const [failed, fetched] = pages.map((page) => [page]);
  expect([failed!, fetched!, pages, []].map(webgetChipShowsErrorDot)).toEqual([true, false, false, false]);
});
