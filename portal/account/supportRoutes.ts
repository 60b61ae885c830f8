import { randomUUID } from 'node:crypto';
import { json, Refusal } from '../http/reply.ts';
import { requireOneOf, requireText, route, type SignedInCall } from '../http/route.ts';
import { HELP_ARTICLES } from '../seed/helpArticles.ts';
import { isoNow } from '../values.ts';

function openTicket({ data, body }: SignedInCall) {
  requireText(body, 'title');
  requireOneOf(body, 'type', ['bug', 'feature', 'complaint']);
  const ticket = { ...body, status: 'open', id: randomUUID(), createdAt: isoNow(), updatedAt: isoNow() };
  data.records.tickets.set(ticket.id, ticket);
  return json(ticket, 201);
}

function readDocs({ url }: SignedInCall) {
  const query = Object.fromEntries(url.searchParams);
  if (query.list) {
    const listed = (language: string) =>
      HELP_ARTICLES.filter((article) => article.language === language).map(({ filename, title }) => ({
        filename,
        title,
      }));
    return json({ en: listed('en'), de: listed('de') });
  }
  const article = HELP_ARTICLES.find(({ language, filename }) => language === query.lang && filename === query.file);
  if (!article) throw new Refusal(404, 'Article not found');
  return json({ content: article.lines.join('\n\n').replaceAll('{portal}', url.origin) });
}

export const supportRoutes = [route('POST', '/api/support/tickets', openTicket), route('GET', '/api/docs', readDocs)];
