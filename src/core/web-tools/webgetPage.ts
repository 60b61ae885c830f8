/** One fetched page. Every other field that the tool reported travels along. */
export type WebgetPage = {
  url: string;
  /** The page's text, or for a failed fetch the error message. */
  text: string;
  title?: string;
  statusCode?: number;
  isFetchError?: boolean;
  [field: string]: unknown;
};

export const UNABLE_TO_FETCH_TITLE = 'Unable to fetch page';

const MIME_COMPLAINT = 'Response mime must be *yaml got ';
const MIME_COMPLAINT_CONTENT = ' Content ';

export function isWebgetPageError(page: WebgetPage): boolean {
  return page.isFetchError === true || (page.statusCode ?? 0) >= 400;
}

function trimQuotes(text: string): string {
  let end = text.length;
  while (text[end - 1] === '"') end -= 1;
  return text.slice(0, end).replace(/^"+/, '');
}

export function sanitizeWebgetFetchError(error: string): string {
  let message = trimQuotes(error.trim());
  const content = message.startsWith(MIME_COMPLAINT) ? message.indexOf(MIME_COMPLAINT_CONTENT) : -1;
  if (content !== -1) message = message.slice(content + MIME_COMPLAINT_CONTENT.length).trim();
  return message.startsWith('error: ') ? message.slice('error: '.length).trim() : message;
}
