/** Runs in the page. Waits seldom and cheaply: Playwright's own waiting would be measured along with the app. */
export async function untilAnswerEnds(): Promise<number> {
  const started = performance.now();
  while (document.querySelector('article[aria-busy="true"]')) await new Promise((next) => setTimeout(next, 100));
  const durationMs = performance.now() - started;
  // The scroll to the end and the stored version's arrival belong to the answer.
  await new Promise((next) => setTimeout(next, 1000));
  return durationMs;
}
