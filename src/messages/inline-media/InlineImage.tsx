import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { imagePath } from '@/core/media/inline/mediaRunState';
import { useTranslation } from '@/i18n/useTranslation';
import { MediaImage } from '@/media/MediaImage';
import { shareMediaFile } from '@/media/shareMediaFile';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { InlineError } from '@/ui/feedback/InlineError';
import { Spinner } from '@/ui/feedback/Spinner';
import { Pressable } from '@/ui/press/Pressable';
import { useAction } from '@/ui/useAction';
import { FullscreenImage } from './FullscreenImage';
import { FailureCard } from './statusCards';

type Props = { imageId: string; prompt?: string };

export function InlineImage({ imageId, prompt }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const [loadFailed, setLoadFailed] = useState(false);
  const [isFullscreen, setFullscreen] = useState(false);
  const path = imagePath(imageId);
  const label = prompt || t('common.chat.inlineMedia.generatedImage');

  const sharing = useAction(async () => {
    try {
      const wasShared = await shareMediaFile('image', imageId, path, { title: prompt });
      if (!wasShared) throw new Error(t('common.chat.inlineMedia.shareUnavailable'));
    } catch (failure) {
      // The error line is under the full-screen view, where nobody would see it.
      setFullscreen(false);
      throw failure;
    }
  }, 'common.chat.inlineMedia.shareFailed');

  if (loadFailed) return <FailureCard isPicture text={t('common.chat.inlineMedia.imageLoadFailed')} />;
  return (
    <View style={styles.block}>
      <Pressable
        role="button"
        aria-label={t('common.chat.inlineMedia.openFullscreen')}
        accessibilityHint={label}
        onPress={() => setFullscreen(true)}
        style={styles.button}
      >
        <MediaImage
          uri={path}
          accessibilityLabel={label}
          placeholder={<Spinner />}
          onError={() => setLoadFailed(true)}
          style={[styles.image, { backgroundColor: colors.card }]}
        />
      </Pressable>
      <InlineError message={sharing.error} />
      <FullscreenImage
        visible={isFullscreen}
        uri={path}
        label={label}
        isSharing={sharing.busy}
        onShare={() => sharing.run()}
        onClose={() => setFullscreen(false)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: spacing.sm },
  button: { borderRadius: radius.md },
  image: { width: '100%', aspectRatio: 1, borderRadius: radius.md },
});
