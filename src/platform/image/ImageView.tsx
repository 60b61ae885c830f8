import { Image } from 'expo-image';
import { Platform, StyleSheet } from 'react-native';

export interface ImageViewProps {
  /** A browser sends no headers. */
  source: { uri: string; headers?: Record<string, string> };
  fit: 'cover' | 'contain';
  /** Without one the image is decoration. */
  accessibilityLabel?: string;
  /** A phone otherwise keeps only the pixels that the view has room for, and magnified they are a blur. */
  hasAllPixels?: boolean;
  onLoad: () => void;
  onError: () => void;
}

/**
 * An iPhone holds the pictures of this many bytes in memory, so that they are there at once when they come back into
 * view. Without a limit it keeps all that were shown, a large one as 64 MB, until memory runs short.
 */
const MEMORY_FOR_PICTURES = 128 * 1024 * 1024;
if (Platform.OS === 'ios') Image.configureCache({ maxMemoryCost: MEMORY_FOR_PICTURES });

/** An image that fills its parent. */
export function ImageView({ source, fit, accessibilityLabel, hasAllPixels = false, onLoad, onError }: ImageViewProps) {
  return (
    <Image
      source={source}
      contentFit={fit}
      cachePolicy="memory-disk"
      allowDownscaling={!hasAllPixels}
      accessible={Boolean(accessibilityLabel)}
      accessibilityLabel={accessibilityLabel}
      onLoad={() => onLoad()}
      onError={() => onError()}
      style={StyleSheet.absoluteFill}
    />
  );
}
