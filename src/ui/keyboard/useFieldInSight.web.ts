/** A browser keeps the focused field in view by itself. */
export function useFieldInSight(_scrollView: object): object {
  return {};
}
