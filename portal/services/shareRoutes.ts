/*
 * Creates, opens and deletes links to conversations. createShare stores a snapshot of the chat in
 * the owner's data, and openShare later finds it by id and renders it as a page. The link needs
 * both the id in its path and the matching secret in its query.
 */
import { randomUUID } from 'node:crypto';
import { hashPassword } from '../auth/secrets.ts';
import { escapeHtml, htmlPage } from '../http/htmlPage.ts';
import { json, NO_CONTENT, Refusal } from '../http/reply.ts';
import { openRoute, requireOneOf, requireText, route, type Call, type SignedInCall } from '../http/route.ts';
import { requireConversation } from '../storage/conversationWrites.ts';
import { isoNow, recordOrEmpty, textOrEmpty } from '../values.ts';
import { sharedContent } from './sharedContent.ts';

function createShare({ data, body }: SignedInCall) {
  const shareType = requireOneOf(body, 'shareType', ['private', 'public']);
  const conversation = requireConversation(data, requireText(body, 'conversationId'));
  const expiresAt = body.expiresAt === undefined ? undefined : requireText(body, 'expiresAt');
  // Written as a negation so that an unreadable date is refused too: it parses to NaN, and any
  // comparison with NaN is false.
  if (expiresAt !== undefined && !(Date.parse(expiresAt) > Date.now())) {
    throw new Refusal(400, '"expiresAt" must be a time in the future');
  }
  const passwordHash = body.password === undefined ? undefined : hashPassword(requireText(body, 'password'));
  // This object is what the client receives. The hash is added only to the stored copy, so it must
  // not be put in here.
  const share = {
    id: randomUUID(),
    secretUuid: randomUUID(),
    shareType,
    conversationId: conversation.id,
    title: conversation.title,
    createdAt: isoNow(),
    expiresAt,
    accessCount: 0,
    dialogContent: sharedContent(conversation),
    hasPassword: passwordHash !== undefined,
  };
  data.records.shares.set(share.id, { ...share, passwordHash });
  return json(share, 201);
}

function openShare({ portal, id, url }: Call) {
  // The visitor's link doesn't say whose share it is, so the shares of all accounts are searched.
  const shares = portal.accounts
    .allData()
    .map((data) => data.records.shares)
    .find((held) => held.get(id));
  const share = shares?.get(id);
  // A share without an expiry gives NaN here, the comparison is false, and the link doesn't
  // expire.
  const hasExpired = Date.parse(textOrEmpty(share?.expiresAt)) <= Date.now();
  // An unknown id, a wrong secret and an expired link get the same answer, so the page doesn't
  // tell which it was.
  if (!shares || !share || share.secretUuid !== url.searchParams.get('secret') || hasExpired) {
    return { ...htmlPage('This link is no longer available', ''), status: 404 };
  }
  // Counted before the check below, so opening a protected link raises the count as well.
  shares.set(id, { ...share, accessCount: Number(share.accessCount ?? 0) + 1 });
  if (share.shareType !== 'public' || share.hasPassword) {
    return htmlPage('A protected conversation', '<p>The local portal shows only public links without a password.</p>');
  }
  const messages = (Array.isArray(share.dialogContent) ? share.dialogContent : []).map(recordOrEmpty);
  const paragraphs = messages.map(
    ({ type, text }) => `<p><b>${type === 'user' ? 'User' : 'Assistant'}:</b> ${escapeHtml(textOrEmpty(text))}</p>`,
  );
  return htmlPage(textOrEmpty(share.title), paragraphs.join(''));
}

export const shareRoutes = [
  openRoute('GET', '/secure-share/:id', openShare),
  route('POST', '/api/share', createShare),
  route('DELETE', '/api/share/:id', ({ data, id }) => {
    if (!data.records.shares.delete(id)) throw new Refusal(404, 'Share not found');
    return NO_CONTENT;
  }),
];
