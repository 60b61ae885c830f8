import { StyleSheet, View } from 'react-native';
import { isWebgetPageError, type WebgetPage } from '@/core/web-tools/webgetPage';
import { useTranslation } from '@/i18n/useTranslation';
import { OutputBox } from '@/messages/activity/OutputBox';
import { ToolOutputTechnicalSection } from '@/messages/activity/ToolOutputTechnicalSection';
import { lightTheme, type AppTheme } from '@/theme/appTheme';
import { fixedColors } from '@/theme/fixedColors';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';
import { AddressLine } from './AddressLine';

const SHOWN_FIELDS = new Set(['url', 'text', 'title', 'statusCode', 'isFetchError']);

function statusBadgeColor(statusCode: number, colors: AppTheme['colors']): string {
  if (statusCode >= 200 && statusCode < 300) return colors.success;
  return statusCode >= 300 && statusCode < 400 ? colors.primary : colors.error;
}

export function WebgetPageDetail({ page, rawYaml }: { page: WebgetPage; rawYaml: string }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <>
      <AddressLine url={page.url} />
      {page.statusCode !== undefined && (
        <View accessible style={styles.status}>
          <AppText color={colors.textMuted}>{t('common.chat.toolOutput.webget.status')}</AppText>
          {/* White text needs the deeper shades of the light theme in both appearances. */}
          <View style={[styles.badge, { backgroundColor: statusBadgeColor(page.statusCode, lightTheme.colors) }]}>
            <AppText variant="caption" color={fixedColors.white} style={styles.code}>
              {String(page.statusCode)}
            </AppText>
          </View>
        </View>
      )}
      {page.text ? <OutputBox monospaced isError={isWebgetPageError(page)} text={page.text} /> : null}
      <ToolOutputTechnicalSection
        extraFields={Object.entries(page).filter(([key]) => !SHOWN_FIELDS.has(key))}
        rawYaml={rawYaml}
      />
    </>
  );
}

const styles = StyleSheet.create({
  status: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  badge: { paddingHorizontal: spacing.sm, paddingVertical: 2, borderRadius: radius.sm },
  code: { fontWeight: '700' },
});
