import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { queryKeys } from '@/api/queryKeys';
import { fetchUsage } from '@/api/services/account';
import { formatZindlesAmount, summarizeUsage, USAGE_PERIODS, type UsagePeriod } from '@/core/account/usage';
import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { LoadedView } from '@/ui/feedback/LoadedView';
import { SegmentedPills } from '@/ui/settings/SegmentedPills';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { FigureReport } from './FigureReport';

const TEXTS = 'common.mobileSettings.usage';

export function UsageScreen() {
  const { t } = useTranslation();
  const [period, setPeriod] = useState<UsagePeriod>('30d');
  const query = useQuery({
    queryKey: queryKeys.usage(period),
    queryFn: () => fetchUsage(period),
    select: summarizeUsage,
  });
  const title = t('common.mobileSettings.stack.usage');
  return (
    <SettingsFrame title={title}>
      <SegmentedPills
        accessibilityLabel={title}
        options={USAGE_PERIODS.map(({ value }) => ({ value, label: t(`${TEXTS}.periods.${value}`) }))}
        selected={period}
        disabled={query.isPending}
        onSelect={setPeriod}
      />
      <LoadedView query={query}>
        {({ totalZindles, totalCalls, keys }) => (
          <FigureReport
            total={{
              label: t(`${TEXTS}.totalZindles`),
              value: formatZindlesAmount(totalZindles),
              note: t(`${TEXTS}.totalCalls`, { count: totalCalls }),
            }}
            heading={t(`${TEXTS}.byKeySection`)}
            rows={keys.map((key) => ({
              label: key.isPrimary ? t(`${TEXTS}.primaryKey`) : key.description,
              detail: t(`${TEXTS}.keyMeta`, { calls: key.apiCalls, models: key.modelsUsed.length }),
              value: formatZindlesAmount(key.zindlesSpent),
            }))}
            emptyText={t(`${TEXTS}.empty`)}
          />
        )}
      </LoadedView>
      <SettingsFootnote>{t(`${TEXTS}.help`)}</SettingsFootnote>
    </SettingsFrame>
  );
}
