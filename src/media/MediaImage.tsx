import { useState, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { isLocalAddress } from '@/core/media/files/mediaFileNames';
import { ImageView } from '@/platform/image/ImageView';
import { forgetObjectUrl } from './objectUrls';
import { useAuthorizedSource } from './useAuthorizedSource';

type Props = {
  /** A portal path, an absolute address or a local one. */
  uri: string | null | undefined;
  fit?: 'cover' | 'contain';
  /** Without one the image is decoration. */
  accessibilityLabel?: string;
  /** For a magnified view: otherwise a phone keeps only the pixels that this one has room for. */
  hasAllPixels?: boolean;
  /** Shown in the middle while the image loads. */
  placeholder?: ReactNode;
  /** Shown in the middle when there is no image, or when it fails to load. */
  fallback?: ReactNode;
  onError?: () => void;
  /** Must give the box its size. */
  style?: StyleProp<ViewStyle>;
};

/** An image that may need the user's token. */
export function MediaImage({ style, ...image }: Props) {
  return (
    <View accessibilityIgnoresInvertColors style={[styles.box, style]}>
      <Content key={image.uri} {...image} />
    </View>
  );
}

function Content({ uri, fit = 'cover', accessibilityLabel, hasAllPixels, placeholder, fallback, onError }: Props) {
  const [outcome, setOutcome] = useState<'loaded' | 'failed'>();
  const fail = () => {
    if (uri) forgetObjectUrl(uri);
    setOutcome('failed');
    onError?.();
  };
  const source = useAuthorizedSource(uri, fail);
  // An image that is available at the first render needs no placeholder, which would only flash.
  const [wasAtHand] = useState(source && isLocalAddress(source.uri));

  if (!uri || outcome === 'failed') return fallback;
  return (
    <>
      {!outcome && !wasAtHand && placeholder}
      {source && (
        <ImageView
          source={source}
          fit={fit}
          accessibilityLabel={accessibilityLabel}
          hasAllPixels={hasAllPixels}
          onLoad={() => setOutcome('loaded')}
          onError={fail}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({ box: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' } });
