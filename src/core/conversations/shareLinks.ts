import { stripTrailingSlashes } from '@/core/auth/portalAddress';

export type ShareLinkRequest<ShareType extends string = string> = {
  shareType: ShareType;
  conversationId: string;
  expiresAt?: string;
  password?: string;
};

type ShareLinkInput<ShareType> = {
  conversationId: string | null | undefined;
  shareType: ShareType;
  expiresAt?: Date | null;
  password?: string | null;
};

const UUID = /^[0-9a-f]{8}(?:-[0-9a-f]{4}){3}-[0-9a-f]{12}$/i;

/** Only a conversation that the server stores can be shared; a local "temp-" id is no UUID. */
export function isValidShareConversationId(id: string | null | undefined): boolean {
  return UUID.test(id ?? '');
}

export function buildShareLinkRequest<ShareType extends string>({
  conversationId,
  shareType,
  expiresAt,
  password,
}: ShareLinkInput<ShareType>): ShareLinkRequest<ShareType> | undefined {
  if (!conversationId || !isValidShareConversationId(conversationId)) return undefined;
  const request: ShareLinkRequest<ShareType> = { shareType, conversationId };
  if (expiresAt) request.expiresAt = expiresAt.toISOString();
  if (password?.trim()) request.password = password.trim();
  return request;
}

export function buildShareUrl(portalBaseUrl: string, shareId: string, secret: string): string {
  return `${stripTrailingSlashes(portalBaseUrl.trim())}/secure-share/${shareId}?secret=${secret}`;
}
