import { useQuery } from '@tanstack/react-query';
import { router, useLocalSearchParams } from 'expo-router';
import { useMemo } from 'react';
import { View } from 'react-native';
import { queryKeys } from '@/api/queryKeys';
import { fetchDocContent, fetchDocsList } from '@/api/services/support';
import { normalizeDocsList, pickDocsLanguage, type HelpArticle } from '@/core/support/helpArticles';
import { asText } from '@/core/values/narrow';
import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { goBackOr } from '@/state/goBackOr';
import { useTheme } from '@/theme/useAppTheme';
import { LoadedView } from '@/ui/feedback/LoadedView';
import { IconFileText } from '@/ui/icons';
import { Card } from '@/ui/layout/Card';
import { Markdown } from '@/ui/markdown/Markdown';
import { SettingIcon } from '@/ui/settings/SettingIcon';
import { SettingRow } from '@/ui/settings/SettingRow';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { docsMarkdownStyles } from './docsMarkdownStyles';

const ROUTE = '/settings/help-docs';

/** The list, or the article that the address names: as a screen of its own, so that every way back leads to the list. */
export function HelpDocsScreen() {
  const { t, language: appLanguage } = useTranslation();
  const openFile = asText(useLocalSearchParams().article);
  const query = useQuery({ queryKey: queryKeys.helpDocs, queryFn: () => fetchDocsList() });

  const language = pickDocsLanguage(Object.keys(query.data ?? {}), appLanguage);
  const articles = normalizeDocsList(language && query.data?.[language]);
  const openTitle = articles.find(({ filename }) => filename === openFile)?.title;

  return (
    <SettingsFrame
      title={openTitle ?? t('common.mobileSettings.stack.helpDocs')}
      onBack={openFile ? () => goBackOr(ROUTE) : undefined}
    >
      <LoadedView
        query={query}
        isEmpty={() => articles.length === 0}
        empty={<SettingsFootnote>{t('common.mobileSettings.helpDocs.empty')}</SettingsFootnote>}
      >
        {() =>
          language && openFile ? (
            <Article language={language} fileName={openFile} />
          ) : (
            <ArticleList articles={articles} />
          )
        }
      </LoadedView>
    </SettingsFrame>
  );
}

function ArticleList({ articles }: { articles: HelpArticle[] }) {
  return (
    <SettingsGroup>
      {articles.map(({ filename, title }) => (
        <SettingRow
          key={filename}
          icon={<SettingIcon icon={IconFileText} />}
          label={title}
          onPress={() => router.push({ pathname: ROUTE, params: { article: filename } })}
        />
      ))}
    </SettingsGroup>
  );
}

function Article({ language, fileName }: { language: string; fileName: string }) {
  const theme = useTheme();
  const styles = useMemo(() => docsMarkdownStyles(theme), [theme]);
  const query = useQuery({
    queryKey: queryKeys.helpDoc(language, fileName),
    queryFn: () => fetchDocContent(language, fileName),
  });
  return (
    <LoadedView query={query}>
      {(content) => (
        <Card>
          <View>
            <Markdown isTranslatable text={content} styles={styles} />
          </View>
        </Card>
      )}
    </LoadedView>
  );
}
