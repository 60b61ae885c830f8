import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { getBaseUrl } from '@/api/client/baseUrl';
import { queryKeys } from '@/api/queryKeys';
import { createShareLink } from '@/api/services/shares';
import { resolveShareExpiryDate, type ShareExpiry } from '@/core/conversations/list/shareExpiry';
import { buildShareLinkRequest, buildShareUrl, type ShareLinkRequest } from '@/core/conversations/shareLinks';
import { asRecord, nonBlankText } from '@/core/values/narrow';
import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';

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
  const { t } = useTranslation();
  const cache = useQueryClient();
  const [link, setLink] = useState<ShareLink | null>(null);
  const [error, setError] = useState<string | null>(null);
  const [busy, setBusy] = useState(false);

  const handleGenerate = async ({ shareType, password, expiry }: ShareChoice) => {
    const expiresAt = resolveShareExpiryDate(expiry, new Date());
    const request = buildShareLinkRequest({ conversationId, shareType, expiresAt, password });
    if (!request) return setError(t('common.chatList.share.invalidConversation'));

    setError(null);
    setBusy(true);
    try {
      const url = await requestShareUrl(request);
      if (url) setLink({ url, shareType });
      else setError(t('common.chatList.share.failed'));
      void cache.invalidateQueries({ queryKey: queryKeys.shareRecords });
    } catch (failure) {
      setError(failureText(failure, t('common.chatList.share.failed')));
    } finally {
      setBusy(false);
    }
  };

  return { link, error, busy, handleGenerate };
}
