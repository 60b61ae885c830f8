import { StyleSheet, View } from 'react-native';
import { joinCaption, type ItemDescription } from '@/core/media/library/itemTexts';
import { formatDate } from '@/core/time/formatDate';
import { useTranslation } from '@/i18n/useTranslation';
import { useCardSurface } from '@/media-studio/common/useCardSurface';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { AppText } from '@/ui/text/AppText';

type Props = ItemDescription & { lyrics?: string; isLoading: boolean };

export function ItemFacts({ title, prompt, provider, createdAt, lyrics, isLoading }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const card = [useCardSurface(), styles.card];
  const captions = {
    prompt: prompt !== title && prompt,
    origin: joinCaption(provider, createdAt && formatDate(createdAt)),
    loading: isLoading && t('common.mediaStudio.library.loading'),
  };
  return (
    <>
      <View style={card}>
        {title !== '' && (
          <AppText variant="title" role="heading" aria-level={2} selectable style={styles.title}>
            {title}
          </AppText>
        )}
        {Object.entries(captions).map(([name, text]) =>
          text ? (
            <AppText key={name} variant="caption" color={colors.textMuted} selectable>
              {text}
            </AppText>
          ) : null,
        )}
      </View>
      {lyrics ? (
        <View style={card}>
          <AppText role="heading" aria-level={2} style={styles.title}>
            {t('common.mediaStudio.detail.lyrics')}
          </AppText>
          <AppText selectable style={styles.lyrics}>
            {lyrics}
          </AppText>
        </View>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  card: { gap: 6, padding: spacing.lg },
  title: { fontWeight: '700' },
  lyrics: { fontWeight: '400', lineHeight: 21 },
});
