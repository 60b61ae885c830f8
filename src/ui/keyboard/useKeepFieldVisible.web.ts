/** A browser keeps the focused field in view by itself, and above an iPhone's keyboard the layer does. */
export function useKeepFieldVisible(_scrollView: object): object {
  return {};
}
