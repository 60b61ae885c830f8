import { StyleSheet } from 'react-native';
import { MIN_TOUCH_TARGET_SIZE, settingRowPaddingVertical } from '@/ui/text/typography';

const ICON_SLOT_WIDTH = 22;
const ICON_GAP = 10;

export const SETTINGS_GROUP_PADDING = 12;
export const SETTING_ROW_ICON_SIZE = 18;
/** A divider starts exactly under the labels. */
export const SETTING_ROW_DIVIDER_INSET_LEFT = SETTINGS_GROUP_PADDING + ICON_SLOT_WIDTH + ICON_GAP;

export const settingRowStyles = StyleSheet.create({
  row: {
    minHeight: MIN_TOUCH_TARGET_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: ICON_GAP,
    paddingVertical: settingRowPaddingVertical,
  },
  icon: { width: ICON_SLOT_WIDTH, alignItems: 'center' },
  label: { flex: 1 },
});
