import { router, type Href } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { useTranslation } from '@/i18n/useTranslation';
import { MEDIA_ICONS } from '@/media-studio/common/mediaIcons';
import { collectionsRoute, libraryRoute } from '@/media-studio/common/mediaRoutes';
import { useCardSurface } from '@/media-studio/common/useCardSurface';
import { useTheme } from '@/theme/useAppTheme';
import { IconChevronRight, IconPlaylist, type IconComponent } from '@/ui/icons';
import { ListRow } from '@/ui/list/ListRow';

export function StudioLinks({ type }: { type: MediaRunType }) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  return (
    <View style={useCardSurface()}>
      <LinkRow icon={MEDIA_ICONS[type]} label={t('common.mediaStudio.library.open')} href={libraryRoute(type)} />
      <View style={[styles.divider, { backgroundColor: colors.border }]} />
      <LinkRow icon={IconPlaylist} label={t('common.mediaStudio.collections.title')} href={collectionsRoute(type)} />
    </View>
  );
}

function LinkRow({ icon: Icon, label, href }: { icon: IconComponent; label: string; href: Href }) {
  const { colors } = useTheme();
  return (
    <ListRow
      leading={<Icon size={20} color={colors.icon} />}
      title={label}
      trailing={<IconChevronRight size={16} color={colors.iconMuted} />}
      onPress={() => router.push(href)}
      style={styles.row}
    />
  );
}

const styles = StyleSheet.create({ divider: { height: StyleSheet.hairlineWidth }, row: { minHeight: 48 } });
