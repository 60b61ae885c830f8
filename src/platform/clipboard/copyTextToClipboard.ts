/** Copies by a web page's own means. A device has no page: screens copy through `copyText`. */
export async function copyTextToClipboard(_text: string): Promise<boolean> {
  return false;
}
