import { useMemo } from 'react';
import { usePublicConfig } from '@/api/sharedQueries';
import { filterNavSections, navFlagsFromConfig } from '@/core/navigation/filterNavSections';
import type { NativeSectionRoute } from '@/core/navigation/navSections';
import { useTranslation } from '@/i18n/useTranslation';
import { IconBolt, IconDatabase, IconMessage, IconPhoto, IconRobot, IconUsers, type IconComponent } from '@/ui/icons';

export type SidebarNavSection = { id: string; route: NativeSectionRoute; icon: IconComponent; label: string };

const NAV_SECTION_ICONS: Record<NativeSectionRoute, IconComponent> = {
  chat: IconMessage,
  studio: IconPhoto,
  agents: IconRobot,
  knowledgebase: IconDatabase,
  team: IconUsers,
  solutions: IconBolt,
};

/** The chat alone while the portal's configuration loads or after it failed. */
export function useNavSections(): SidebarNavSection[] {
  const { t } = useTranslation();
  const { data: config } = usePublicConfig();
  return useMemo(
    () =>
      filterNavSections(navFlagsFromConfig(config), { platform: 'native' }).flatMap(
        ({ id, nativeRoute: route, labelKey }) =>
          route ? [{ id, route, icon: NAV_SECTION_ICONS[route], label: t(labelKey, { defaultValue: id }) }] : [],
      ),
    [config, t],
  );
}
