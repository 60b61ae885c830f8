import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { queryKeys } from '@/api/queryKeys';
import { fetchShareRecords, revokeShare } from '@/api/services/shares';
import { isShareExpired, normalizeShareList, type ShareListItem } from '@/core/account/shareList';
import { buildShareUrl } from '@/core/conversations/shareLinks';
import type { UnknownRecord } from '@/core/values/narrow';
import { useTranslation } from '@/i18n/useTranslation';
import { RowAction, RowActions, useTapAgainToConfirm } from '@/settings/RowActions';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { useBaseUrl } from '@/settings/useBaseUrl';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { copyText } from '@/ui/copyText';
import { LoadedView } from '@/ui/feedback/LoadedView';
import { IconCopy, IconLock, IconTrash, IconWorld } from '@/ui/icons';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { AppText } from '@/ui/text/AppText';
import { useAction } from '@/ui/useAction';

const TEXTS = 'common.mobileSettings.shares';

export function SharesScreen() {
  const { t } = useTranslation();
  const cache = useQueryClient();
  const query = useQuery({
    queryKey: queryKeys.shareRecords,
    queryFn: () => fetchShareRecords(),
    select: normalizeShareList,
  });
  const baseUrl = useBaseUrl();
  const revocation = useTapAgainToConfirm(t(`${TEXTS}.revokeConfirm`));
  const [copiedId, setCopiedId] = useState<string | null>(null);

  const copying = useAction(
    async ({ id, secretUuid }: ShareListItem) => {
      if (!baseUrl) return;
      await copyText(buildShareUrl(baseUrl, id, secretUuid));
      setCopiedId(id);
    },
    () => t(`${TEXTS}.copyFailed`),
  );

  const revoking = useAction(
    async ({ id }: ShareListItem) => {
      copying.clearError();
      await revokeShare(id);
      // The row goes at once, so that a failed refetch can't leave a dead link in the list.
      cache.setQueryData<UnknownRecord[]>(queryKeys.shareRecords, (records) =>
        records?.filter((record) => record.id !== id),
      );
      void cache.invalidateQueries({ queryKey: queryKeys.shareRecords });
    },
    'common.mobileSettings.errors.saveFailed',
    { whatFailed: 'common.frame.missed.linkRevocation' },
  );

  return (
    <SettingsFrame title={t('common.mobileSettings.stack.shares')} error={revoking.error ?? copying.error}>
      <LoadedView query={query} empty={<SettingsFootnote>{t(`${TEXTS}.empty`)}</SettingsFootnote>}>
        {(shares) => (
          <SettingsGroup dividerInset={0}>
            {shares.map((share) => (
              <View key={share.id} role="group" aria-label={share.title || t(`${TEXTS}.untitled`)}>
                <ShareSummary share={share} />
                <RowActions>
                  <RowAction
                    icon={IconCopy}
                    label={t(share.id === copiedId ? `${TEXTS}.copied` : `${TEXTS}.copy`)}
                    accessibilityLabel={t(`${TEXTS}.copy`)}
                    disabled={!baseUrl}
                    onPress={() => copying.run(share)}
                  />
                  <RowAction
                    isDestructive
                    icon={IconTrash}
                    label={t(share.id === revocation.armedId ? `${TEXTS}.revokeConfirm` : `${TEXTS}.revoke`)}
                    accessibilityLabel={t(`${TEXTS}.revoke`)}
                    disabled={revoking.busy}
                    onPress={() => revocation.tap(share.id, () => revoking.run(share))}
                  />
                </RowActions>
              </View>
            ))}
          </SettingsGroup>
        )}
      </LoadedView>
      <SettingsFootnote>{t(`${TEXTS}.help`)}</SettingsFootnote>
    </SettingsFrame>
  );
}

function ShareSummary({ share }: { share: ShareListItem }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const Icon = share.shareType === 'public' ? IconWorld : IconLock;
  const hasExpired = isShareExpired(share.expiresAt);
  return (
    <View style={styles.summary}>
      <View style={styles.header}>
        <Icon size={16} color={colors.iconMuted} />
        <AppText numberOfLines={2} style={styles.title}>
          {share.title || t(`${TEXTS}.untitled`)}
        </AppText>
      </View>
      <AppText variant="caption" color={hasExpired ? colors.errorText : colors.textMuted}>
        {hasExpired ? t(`${TEXTS}.expired`) : t(`${TEXTS}.meta`, { count: share.accessCount })}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  summary: { gap: spacing.xs, paddingTop: spacing.md },
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  title: { flex: 1 },
});
