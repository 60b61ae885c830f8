import { useQuery } from '@tanstack/react-query';
import { StyleSheet } from 'react-native';
import { queryKeys } from '@/api/queryKeys';
import { fetchMcpServers } from '@/api/services/connections';
import { groupMcpServersByAdapter } from '@/core/tools/mcp/groupMcpServersByAdapter';
import { asList, asText, type UnknownRecord } from '@/core/values/narrow';
import { failureText } from '@/i18n/failureText';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { InlineError } from '@/ui/feedback/InlineError';
import { ListRow } from '@/ui/list/ListRow';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { AppText } from '@/ui/text/AppText';

const FRESH_MS = 5 * 60_000;

function toGroupable(server: UnknownRecord, index: number) {
  const id = asText(server.id) ?? String(index);
  return { id, name: asText(server.name) ?? id, discoveredTools: asList(server.discoveredTools) };
}

/** The account's MCP servers, read-only. They are read only while the sheet shows this section. */
export function McpConnectors() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const query = useQuery({ queryKey: queryKeys.mcpServers, queryFn: () => fetchMcpServers(), staleTime: FRESH_MS });
  const note = (text: string) => (
    <AppText variant="caption" color={colors.textMuted}>
      {text}
    </AppText>
  );

  if (!query.data) {
    if (!query.error || query.isFetching) return null;
    const message = failureText(query.error, t('common.mobileSettings.errors.loadFailed'));
    return <InlineError message={message} onRetry={() => void query.refetch()} />;
  }
  if (query.data.length === 0) return note(t('common.chat.tools.mcpEmpty'));
  return (
    <SettingsGroup dividerInset={0}>
      {groupMcpServersByAdapter(query.data.map(toGroupable)).map(({ key, name, rows }) => (
        <ListRow
          key={key}
          title={name}
          titleLines={1}
          detail={t('common.chat.tools.mcpModules', {
            modules: rows.length,
            tools: rows.reduce((sum, row) => sum + row.toolCount, 0),
          })}
          trailing={note(t('common.chat.tools.mcpReadOnly'))}
          style={styles.row}
        />
      ))}
    </SettingsGroup>
  );
}

const styles = StyleSheet.create({ row: { paddingHorizontal: 0 } });
