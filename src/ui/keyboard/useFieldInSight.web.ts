/** A browser keeps the focused field in view by itself, and above an iPhone's keyboard the layer does. */
export function useFieldInSight(_scrollView: object): object {
  return {};
}
