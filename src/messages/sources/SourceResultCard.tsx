import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import type { SourceCard } from '@/core/web-tools/sourceCards';
import { opacity, radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconWorld } from '@/ui/icons';
import { Pressable } from '@/ui/press/Pressable';
import { AppText } from '@/ui/text/AppText';

function Favicon({ url }: { url: string }) {
  const { colors } = useTheme();
  const [hasFailed, setFailed] = useState(false);
  return (
    <View aria-hidden style={[styles.favicon, { backgroundColor: colors.backgroundAlt }]}>
      {url && !hasFailed ? (
        <Image source={{ uri: url }} onError={() => setFailed(true)} style={styles.favicon} />
      ) : (
        <IconWorld size={14} color={colors.iconMuted} />
      )}
    </View>
  );
}

export function SourceResultCard({ card, onPress }: { card: SourceCard; onPress: () => void }) {
  const { colors } = useTheme();
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [
        styles.card,
        { backgroundColor: colors.card, borderColor: card.isError ? colors.error : colors.border },
        card.isError && styles.error,
        pressed && styles.pressed,
      ]}
    >
      <AppText numberOfLines={2} style={styles.title}>
        {card.title}
      </AppText>
      <View style={styles.source}>
        <Favicon url={card.faviconUrl} />
        <AppText variant="caption" color={colors.textMuted} numberOfLines={1} style={styles.name}>
          {card.sourceName}
        </AppText>
      </View>
      {card.previewText ? (
        <AppText variant="value" color={colors.textMuted} numberOfLines={1}>
          {card.previewText}
        </AppText>
      ) : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { gap: 6, padding: spacing.md, borderRadius: radius.md, borderWidth: StyleSheet.hairlineWidth },
  error: { borderStartWidth: 3 },
  pressed: { opacity: opacity.pressed },
  title: { fontWeight: '600' },
  source: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  name: { flex: 1 },
  favicon: { width: 20, height: 20, borderRadius: radius.pill, alignItems: 'center', justifyContent: 'center' },
});
