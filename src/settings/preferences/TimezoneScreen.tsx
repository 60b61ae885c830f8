import '@/platform/intl/supportedValues';
import { LegendList } from '@legendapp/list/react-native';
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { buildTimezoneRows, type TimezoneRow } from '@/core/preferences/timezoneRows';
import { detectSystemTimezone, groupTimezonesByRegion, isValidIanaTimezone } from '@/core/time/timezones';
import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { useSettingsWrite } from '@/settings/useSettingsWrite';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { Spinner } from '@/ui/feedback/Spinner';
import { useShownTogether } from '@/ui/feedback/useShownTogether';
import { IconCheck, IconSearch } from '@/ui/icons';
import { TextField } from '@/ui/inputs/TextField';
import { choiceKeyProps } from '@/ui/keyboard/keyboardProps';
import { KeyboardRoom } from '@/ui/keyboard/KeyboardRoom';
import { ListRow } from '@/ui/list/ListRow';
import { SettingIcon } from '@/ui/settings/SettingIcon';
import { SettingsSectionHeader } from '@/ui/settings/SettingsSectionHeader';
import { MIN_TOUCH_TARGET_SIZE } from '@/ui/text/typography';
import { useZoneLabels } from './useZoneLabels';

const TEXTS = 'common.mobileSettings.timezone';

export function TimezoneScreen() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { query, settings, isSaving, savingPatch, saveError, write } = useSettingsWrite();
  const [search, setSearch] = useState('');
  const [isInvalid, setIsInvalid] = useState(false);
  const [systemZone] = useState(detectSystemTimezone);

  const stored = settings?.timezone;
  const current = useMemo(() => (stored && isValidIanaTimezone(stored) ? stored : systemZone), [stored, systemZone]);
  const groups = useMemo(() => groupTimezonesByRegion(current), [current]);
  const { labelOf, known } = useZoneLabels(groups);
  const rows = useMemo(() => buildTimezoneRows(groups, search, (zone) => known.get(zone)), [groups, search, known]);

  const mayShowRows = useShownTogether(true, !query.isPending);
  const isSearching = search.trim() !== '';
  const currentIndex = rows.findIndex(({ name }) => name === current);

  function choose(timezone: string): void {
    const isValid = isValidIanaTimezone(timezone);
    setIsInvalid(!isValid);
    if (isValid) write({ timezone });
  }

  function renderRow({ kind, name }: TimezoneRow) {
    if (kind === 'region') return <SettingsSectionHeader title={name} />;
    const isCurrent = name === current;
    const mark = isCurrent && <IconCheck size={18} color={colors.primary} />;
    return (
      <ListRow
        role="radio"
        aria-checked={isCurrent}
        title={labelOf(name)}
        selected={isCurrent}
        disabled={isSaving}
        trailing={savingPatch?.timezone === name ? <Spinner /> : mark}
        onPress={() => choose(name)}
      />
    );
  }

  const title = t('common.mobileSettings.stack.timezone');
  return (
    <SettingsFrame
      title={title}
      error={isInvalid ? t(`${TEXTS}.invalid`) : saveError}
      scroll={false}
      contentStyle={styles.content}
    >
      <TextField
        placeholder={t(`${TEXTS}.searchPlaceholder`)}
        leading={<SettingIcon icon={IconSearch} />}
        autoCapitalize="none"
        autoCorrect={false}
        value={search}
        onChangeText={setSearch}
      />
      <PrimaryButton
        variant="secondary"
        disabled={isSaving}
        loading={savingPatch?.timezone === systemZone}
        onPress={() => choose(systemZone)}
      >
        {t(`${TEXTS}.useSystem`, { timezone: systemZone })}
      </PrimaryButton>
      <KeyboardRoom style={styles.fill}>
        <View role="radiogroup" aria-label={title} {...choiceKeyProps} style={styles.fill}>
          {mayShowRows ? (
            <LegendList
              // Results start at their top, the full list at the chosen zone.
              key={String(isSearching)}
              initialScrollIndex={isSearching ? undefined : { index: Math.max(0, currentIndex), viewPosition: 0.5 }}
              data={rows}
              extraData={renderRow}
              keyExtractor={({ kind, name }) => `${kind}:${name}`}
              renderItem={({ item }) => renderRow(item)}
              recycleItems={false}
              estimatedItemSize={MIN_TOUCH_TARGET_SIZE}
              keyboardShouldPersistTaps="handled"
              style={styles.fill}
            />
          ) : (
            <Spinner fill />
          )}
        </View>
      </KeyboardRoom>
    </SettingsFrame>
  );
}

const styles = StyleSheet.create({ content: { paddingBottom: 0 }, fill: { flex: 1 } });
