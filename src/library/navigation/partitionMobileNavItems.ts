export const MOBILE_NAV_BAR_MAX_SLOTS = 5;
export const MOBILE_NAV_PRIMARY_SECTION_SLOTS = 4;

export interface MobileNavPartition<Section, Extension> {
  useMoreMenu: boolean;
  primarySections: Section[];
  overflowSections: Section[];
  primaryExtensions: Extension[];
  overflowExtensions: Extension[];
}

/** Splits a bottom navigation bar. When the items don't fit, the last slot goes to a "more" menu. */
export function partitionMobileNavItems<Section, Extension>(
  sections: readonly Section[],
  extensions: readonly Extension[],
): MobileNavPartition<Section, Extension> {
  const useMoreMenu = sections.length + extensions.length > MOBILE_NAV_BAR_MAX_SLOTS;
  const sectionSlots = useMoreMenu ? MOBILE_NAV_PRIMARY_SECTION_SLOTS : sections.length;
  return {
    useMoreMenu,
    primarySections: sections.slice(0, sectionSlots),
    overflowSections: sections.slice(sectionSlots),
    primaryExtensions: useMoreMenu ? [] : [...extensions],
    overflowExtensions: useMoreMenu ? [...extensions] : [],
  };
}
