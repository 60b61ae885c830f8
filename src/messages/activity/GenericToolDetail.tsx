import { useMemo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  isEmptyToolDetailSummary,
  summarizeToolOutputYaml,
  type DetailField,
  type ToolDetailSummary,
} from '@/core/tool-activity/toolDetailSummary';
import { joinYamlDocuments } from '@/core/web-tools/readWebYaml';
import { useTranslation } from '@/i18n/useTranslation';
import { outputText } from '@/theme/messageTypography';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { HorizontalScroller } from '@/ui/markdown/HorizontalScroller';
import { AppText } from '@/ui/text/AppText';
import { OutputBox } from './OutputBox';
import { ToolOutputTechnicalSection } from './ToolOutputTechnicalSection';

function Group({ label, children }: { label: string; children: ReactNode }) {
  const { colors } = useTheme();
  return (
    <View style={styles.group}>
      <AppText color={colors.textMuted} style={outputText.label}>
        {label}
      </AppText>
      {children}
    </View>
  );
}

function Fields({ label, fields }: { label: string; fields: DetailField[] }) {
  const { colors } = useTheme();
  if (fields.length === 0) return null;
  return (
    <Group label={label}>
      {fields.map(({ key, value, isStructured }) => (
        <View key={key} style={styles.field}>
          <AppText variant="value" color={colors.textMuted} style={styles.key}>
            {key}
          </AppText>
          {isStructured ? (
            <HorizontalScroller label={key} style={styles.value}>
              <AppText style={outputText.code}>{value}</AppText>
            </HorizontalScroller>
          ) : (
            <AppText variant="value" selectable style={styles.value}>
              {value}
            </AppText>
          )}
        </View>
      ))}
    </Group>
  );
}

function Summary({ summary }: { summary: ToolDetailSummary }) {
  const { t } = useTranslation();
  const result = t('common.chat.activity.detail.result');
  return (
    <>
      {summary.error ? <OutputBox isError text={summary.error} /> : null}
      <Fields label={t('common.chat.activity.detail.request')} fields={summary.input} />
      <Fields label={result} fields={summary.output} />
      {summary.outputText ? (
        <Group label={result}>
          <AppText variant="value" selectable>
            {summary.outputText}
          </AppText>
        </Group>
      ) : null}
    </>
  );
}

/** The request and result of each call of one tool. */
export function GenericToolDetail({ yamlContents }: { yamlContents: readonly string[] }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { summaries, rawYaml } = useMemo(
    () => ({
      summaries: yamlContents
        .flatMap((yaml) => summarizeToolOutputYaml(yaml) ?? [])
        .filter((summary) => !isEmptyToolDetailSummary(summary)),
      rawYaml: joinYamlDocuments(yamlContents).trim(),
    }),
    [yamlContents],
  );

  return (
    <View style={styles.panel}>
      {summaries.map((summary, index) => (
        <Summary key={index} summary={summary} />
      ))}
      {summaries.length === 0 && (
        <AppText variant="value" color={colors.textMuted}>
          {t('common.chat.activity.detail.none')}
        </AppText>
      )}
      <ToolOutputTechnicalSection rawYaml={rawYaml} />
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { gap: spacing.md, paddingHorizontal: spacing.md, paddingTop: spacing.xs, paddingBottom: spacing.sm },
  group: { gap: spacing.xs },
  field: { flexDirection: 'row', gap: spacing.sm },
  key: { minWidth: 72, maxWidth: '40%' },
  value: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minWidth: 0 },
});
