import { View } from 'react-native';
import type { WebsearchResult } from '@/core/web-tools/websearchResults';
import { useTranslation } from '@/i18n/useTranslation';
import { OutputBox } from '@/messages/activity/OutputBox';
import { ToolOutputTechnicalSection } from '@/messages/activity/ToolOutputTechnicalSection';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';
import { AddressLine } from './AddressLine';

const SHOWN_FIELDS = new Set(['title', 'href', 'snippet']);

export function WebsearchResultDetail({ result, rawYaml }: { result: WebsearchResult; rawYaml: string }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <>
      {result.snippet ? <OutputBox text={result.snippet} /> : null}
      <View>
        <AppText variant="caption" color={colors.textMuted}>
          {t('common.chat.toolOutput.websearch.fullUrl')}
        </AppText>
        <AddressLine url={result.href} />
      </View>
      <ToolOutputTechnicalSection
        extraFields={Object.entries(result).filter(([key]) => !SHOWN_FIELDS.has(key))}
        rawYaml={rawYaml}
      />
    </>
  );
}
