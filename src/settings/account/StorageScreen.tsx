import { useQuery } from '@tanstack/react-query';
import { queryKeys } from '@/api/queryKeys';
import { fetchStorageUtilization } from '@/api/services/account';
import { buildCategoryRows, formatBytes } from '@/core/account/storageUtilization';
import { finiteNumber } from '@/core/values/narrow';
import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { LoadedView } from '@/ui/feedback/LoadedView';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { FigureReport } from './FigureReport';

const TEXTS = 'common.mobileSettings.storage';

export function StorageScreen() {
  const { t } = useTranslation();
  const query = useQuery({ queryKey: queryKeys.storageUtilization, queryFn: () => fetchStorageUtilization() });
  const orphaned = finiteNumber(query.data?.orphaned_bytes) ?? 0;
  return (
    <SettingsFrame title={t('common.mobileSettings.stack.storage')}>
      <LoadedView query={query}>
        {(utilization) => (
          <FigureReport
            total={{
              label: t(`${TEXTS}.totalUsed`),
              value: formatBytes(utilization.total_bytes),
              note: orphaned > 0 ? t(`${TEXTS}.orphaned`, { size: formatBytes(orphaned) }) : undefined,
            }}
            heading={t(`${TEXTS}.byCategorySection`)}
            rows={buildCategoryRows(utilization).map(({ category, count, bytes }) => ({
              label: t(`${TEXTS}.categories.${category}`),
              detail: t(`${TEXTS}.itemCount`, { count }),
              value: formatBytes(bytes),
            }))}
            emptyText={t(`${TEXTS}.empty`)}
          />
        )}
      </LoadedView>
      <SettingsFootnote>{t(`${TEXTS}.manageHelp`)}</SettingsFootnote>
    </SettingsFrame>
  );
}
