import { useQuery } from '@tanstack/react-query';
import { StyleSheet, View } from 'react-native';
import { queryKeys } from '@/api/queryKeys';
import { fetchMcpServers } from '@/api/services/connections';
import { describeMcpTransport, mcpToolCount, summarizeMcpServerStatus } from '@/core/tools/mcp/mcpServerStatus';
import { asText, type UnknownRecord } from '@/core/values/narrow';
import { useTranslation } from '@/i18n/useTranslation';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { LoadedView } from '@/ui/feedback/LoadedView';
import { Card } from '@/ui/layout/Card';
import { SETTINGS_CONTENT_MAX_WIDTH } from '@/ui/layout/layoutRules';
import { Screen } from '@/ui/layout/Screen';
import { AppText } from '@/ui/text/AppText';

export function McpServersScreen() {
  const { t } = useTranslation();
  const query = useQuery({ queryKey: queryKeys.mcpServers, queryFn: () => fetchMcpServers() });
  return (
    <Screen underStackHeader subtitle={t('common.mcpServers.subtitle')} maxContentWidth={SETTINGS_CONTENT_MAX_WIDTH}>
      <LoadedView query={query} empty={t('common.mcpServers.empty')} fallbackError={t('common.mcpServers.loadFailed')}>
        {(servers) => servers.map((server, position) => <ServerCard key={position} server={server} />)}
      </LoadedView>
    </Screen>
  );
}

function ServerCard({ server }: { server: UnknownRecord }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { label, tone } = summarizeMcpServerStatus(server);
  const color = { muted: colors.textMuted, error: colors.errorText, success: colors.success, warning: colors.warning }[
    tone
  ];
  const count = mcpToolCount(server);
  const tools = count === undefined ? '' : ` · ${t('common.mcpServers.tools', { count })}`;
  const lastError = asText(server.lastError);
  return (
    <Card accessible style={styles.card}>
      <View style={styles.header}>
        <AppText style={styles.name}>{asText(server.name) ?? ''}</AppText>
        <View style={[styles.dot, { backgroundColor: color }]} />
        <AppText variant="caption" color={color}>
          {label}
        </AppText>
      </View>
      <AppText variant="caption" color={colors.textMuted}>
        {describeMcpTransport(server.transport) + tools}
      </AppText>
      {lastError ? (
        <AppText variant="caption" color={colors.errorText}>
          {lastError}
        </AppText>
      ) : null}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: spacing.xs },
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  name: { flex: 1, fontWeight: '700' },
  dot: { width: 8, height: 8, borderRadius: radius.pill },
});
