import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { useCardSurface } from '@/media-studio/common/useCardSurface';
import { MediaImage } from '@/media/MediaImage';
import { spacing } from '@/theme/scales';
import { InlineError } from '@/ui/feedback/InlineError';
import { Spinner } from '@/ui/feedback/Spinner';
import { ZoomBox } from './zoom/ZoomBox';

type Props = { path: string; label: string; zoomable?: boolean };

export function AuthorizedImageCard({ path, label, zoomable = false }: Props) {
  const { t } = useTranslation();
  const surface = useCardSurface();
  const [failedPath, setFailedPath] = useState<string>();

  if (failedPath === path) {
    return (
      <View style={[surface, styles.image, styles.failure]}>
        <InlineError message={t('common.mediaStudio.errors.loadFailed')} onRetry={() => setFailedPath(undefined)} />
      </View>
    );
  }
  const showImage = (hasAllPixels: boolean) => (
    <MediaImage
      uri={path}
      fit="contain"
      accessibilityLabel={label}
      hasAllPixels={hasAllPixels}
      placeholder={<Spinner />}
      onError={() => setFailedPath(path)}
      style={styles.image}
    />
  );
  return <View style={[surface, styles.card]}>{zoomable ? <ZoomBox>{showImage}</ZoomBox> : showImage(false)}</View>;
}

const styles = StyleSheet.create({
  // The padding leaves room for the zoom box's focus ring.
  card: { overflow: 'hidden', padding: spacing.xs },
  image: { width: '100%', height: 320 },
  failure: { justifyContent: 'center', padding: spacing.lg },
});
