import { AxeBuilder } from '@axe-core/playwright';
import { expect, type Page } from '@playwright/test';
import { messageInfoSemantic } from '../../src/theme/componentColors.ts';
import { semanticColors } from '../../src/theme/semanticColors.ts';

type Contrast = { fgColor?: string; bgColor?: string; contrastRatio?: number };

const { light, dark } = semanticColors;

/**
 * Tokens of the product's palette that fall short of AA's 4.5 to 1 on their usual surfaces. Each is held to the
 * ratio it has there, so that putting it on a worse surface still fails.
 */
const KNOWN_SHORTFALLS = [
  { text: light.textMuted, atLeast: 4.3 },
  { text: light.textFaint, atLeast: 2.3 },
  { text: messageInfoSemantic.light.privacy, atLeast: 3.2 },
  { text: dark.textFaint, atLeast: 3 },
  { text: dark.error, atLeast: 3 },
  { text: '#FFFFFF', on: dark.primary, atLeast: 3.6 },
];

function isKnownShortfall({ fgColor, bgColor, contrastRatio = 0 }: Contrast): boolean {
  return KNOWN_SHORTFALLS.some(
    ({ text, on, atLeast }) =>
      text.toLowerCase() === fgColor && (!on || on.toLowerCase() === bgColor) && contrastRatio >= atLeast,
  );
}

const WCAG_A_AND_AA = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa'];
/** Screen readers jump to landmarks and headings. What an open dialog or menu holds needs no landmark around it. */
const BEST_PRACTICES = {
  'page-has-heading-one': { enabled: true },
  region: {
    enabled: true,
    checks: { region: { options: { regionMatcher: '[role=dialog], [role=alertdialog], [role=menu], svg' } } },
  },
};

/** Fails with one line for each element of the shown screen that breaks a WCAG A or AA rule, or can't be jumped to. */
export async function expectAccessible(page: Page): Promise<void> {
  const { violations } = await new AxeBuilder({ page })
    .options({
      runOnly: { type: 'tag', values: WCAG_A_AND_AA },
      rules: BEST_PRACTICES,
    })
    .analyze();
  const findings = violations.flatMap(({ id, nodes }) =>
    nodes
      .filter(({ any }) => id !== 'color-contrast' || !isKnownShortfall(any[0]?.data ?? {}))
      .map(({ html, failureSummary }) => `${id}: ${html.slice(0, 200)} — ${failureSummary}`),
  );
  expect(findings).toEqual([]);
}
