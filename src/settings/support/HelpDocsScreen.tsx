import { useQuery } from '@tanstack/react-query';
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { queryKeys } from '@/api/queryKeys';
import { fetchDocContent, fetchDocsList } from '@/api/services/support';
import { normalizeDocsList, pickDocsLanguage } from '@/core/support/helpArticles';
import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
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

export function HelpDocsScreen() {
  const { t, language: appLanguage } = useTranslation();
  const query = useQuery({ queryKey: queryKeys.helpDocs, queryFn: () => fetchDocsList() });
  const [openFile, setOpenFile] = useState<string | null>(null);

  const language = pickDocsLanguage(Object.keys(query.data ?? {}), appLanguage);
  const articles = normalizeDocsList(language && query.data?.[language]);
  const listTitle = t('common.mobileSettings.stack.helpDocs');

  // The keys give the list and each article a scroll position of their own.
  if (openFile && language) {
    const title = articles.find(({ filename }) => filename === openFile)?.title ?? listTitle;
    return (
      <SettingsFrame key={openFile} title={title} onBack={() => setOpenFile(null)}>
        <Article language={language} fileName={openFile} />
      </SettingsFrame>
    );
  }
  return (
    <SettingsFrame title={listTitle}>
      <LoadedView
        query={query}
        isEmpty={() => articles.length === 0}
        empty={<SettingsFootnote>{t('common.mobileSettings.helpDocs.empty')}</SettingsFootnote>}
      >
        {() => (
          <SettingsGroup>
            {articles.map(({ filename, title }) => (
              <SettingRow
                key={filename}
                icon={<SettingIcon icon={IconFileText} />}
                label={title}
                onPress={() => setOpenFile(filename)}
              />
            ))}
          </SettingsGroup>
        )}
      </LoadedView>
    </SettingsFrame>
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
            <Markdown text={content} styles={styles} />
          </View>
        </Card>
      )}
    </LoadedView>
  );
}
