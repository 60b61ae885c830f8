import { memo } from 'react';
import { StyleSheet } from 'react-native';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { MEDIA_ICONS } from '@/media-studio/common/mediaIcons';
import { MediaImage } from '@/media/MediaImage';
import { radius } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';

type Props = { type: MediaRunType; uri: string | undefined; size: number };

/** A square picture, with the type's glyph in its place while it loads and when there is none. */
export const MediaThumb = memo(function MediaThumb({ type, uri, size }: Props) {
  const { colors } = useTheme();
  const Icon = MEDIA_ICONS[type];
  const glyph = <Icon size={22} color={colors.iconMuted} />;
  const frame = { width: size, height: size, backgroundColor: colors.cardMuted, borderColor: colors.border };
  return <MediaImage uri={uri} placeholder={glyph} fallback={glyph} style={[styles.thumb, frame]} />;
});

const styles = StyleSheet.create({ thumb: { borderRadius: radius.sm, borderWidth: StyleSheet.hairlineWidth } });
