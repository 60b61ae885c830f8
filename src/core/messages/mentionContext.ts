export const MENTION_CONTEXT_HEADER = '[Context from @mentions - not visible to user]';
export const MENTION_CONTEXT_FOOTER = '[End of mention context]';

const MAX_REMOVAL_PASSES = 5;

/** Removes what a stored user message tells the model about its mentions. Text without it comes back as it is. */
export function stripMentionContextBlock(text: string): string {
  if (!text) return text;
  let rest = text;
  // Removing a block can join its two neighbours into another header, hence the passes.
  for (let pass = 0; pass < MAX_REMOVAL_PASSES; pass++) {
    const headerStart = rest.indexOf(MENTION_CONTEXT_HEADER);
    if (headerStart < 0) break;
    const footerStart = rest.lastIndexOf(MENTION_CONTEXT_FOOTER);
    if (footerStart < headerStart) return rest.replace(MENTION_CONTEXT_HEADER, '').trim();
    const afterBlock = rest.slice(footerStart + MENTION_CONTEXT_FOOTER.length).trimStart();
    rest = (rest.slice(0, headerStart) + afterBlock).trim();
  }
  return rest;
}
