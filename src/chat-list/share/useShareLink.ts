import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { getBaseUrl } from '@/api/client/baseUrl';
import { queryKeys } from '@/api/queryKeys';
import { createShareLink } from '@/api/services/shares';
import { resolveShareExpiryDate, type ShareExpiry } from '@/core/conversations/list/shareExpiry';
import { buildShareLinkRequest, buildShareUrl, type ShareLinkRequest } from '@/core/conversations/shareLinks';
import { asRecord, nonBlankText } from '@/core/values/narrow';
import { translate } from '@/i18n/translate';
import { useAction } from '@/ui/useAction';

export type ShareType = 'private' | 'public';
export type ShareChoice = { shareType: ShareType; password: string; expiry: ShareExpiry };
export type ShareLink = { url: string; shareType: ShareType };

/** Nothing when the portal's answer lacks a part of the link. */
async function requestShareUrl(request: ShareLinkRequest): Promise<string | undefined> {
  const record = asRecord(await createShareLink(request));
  const id = nonBlankText(record?.id);
  const secret = nonBlankText(record?.secretUuid);
  return id && secret ? buildShareUrl(await getBaseUrl(), id, secret) : undefined;
}

export function useShareLink(conversationId: string) {
  const cache = useQueryClient();
  const [link, setLink] = useState<ShareLink | null>(null);

  const generating = useAction(async ({ shareType, password, expiry }: ShareChoice) => {
    const expiresAt = resolveShareExpiryDate(expiry, new Date());
    const request = buildShareLinkRequest({ conversationId, shareType, expiresAt, password });
    if (!request) throw new Error(translate('common.chatList.share.invalidConversation'));
    const url = await requestShareUrl(request);
    void cache.invalidateQueries({ queryKey: queryKeys.shareRecords });
    if (!url) throw new Error(translate('common.chatList.share.failed'));
    setLink({ url, shareType });
  }, 'common.chatList.share.failed');

  return { link, error: generating.error, busy: generating.busy, handleGenerate: generating.run };
}
