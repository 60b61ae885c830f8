/** A phone's own stack moves a screen reader's focus, and has no page title. */
export function usePageTitleAndFocus(): void {}
