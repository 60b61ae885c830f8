import '@/platform/intl/supportedValues';
import { useMemo, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { buildTimezoneRows, type TimezoneRow } from '@/core/preferences/timezoneRows';
import { detectSystemTimezone, groupTimezonesByRegion, isValidIanaTimezone } from '@/core/time/timezones';
import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { useSettingsWrite } from '@/settings/useSettingsWrite';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { InlineError } from '@/ui/feedback/InlineError';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconCheck, IconSearch } from '@/ui/icons';
import { TextField } from '@/ui/inputs/TextField';
import { choiceKeyProps } from '@/ui/keyboard/keyboardProps';
import { KeyboardRoom } from '@/ui/keyboard/KeyboardRoom';
import { ListRow } from '@/ui/list/ListRow';
import { SettingIcon } from '@/ui/settings/SettingIcon';
import { SettingsSectionHeader } from '@/ui/settings/SettingsSectionHeader';
import { useZoneLabels } from './useZoneLabels';

const TEXTS = 'common.mobileSettings.timezone';
const FIRST_ROWS = 16;

export function TimezoneScreen() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { settings, isSaving, savingPatch, saveError, write } = useSettingsWrite();
  const [search, setSearch] = useState('');
  const [isInvalid, setIsInvalid] = useState(false);
  const [systemZone] = useState(detectSystemTimezone);

  const stored = settings?.timezone;
  const current = useMemo(() => (stored && isValidIanaTimezone(stored) ? stored : systemZone), [stored, systemZone]);
  const groups = useMemo(() => groupTimezonesByRegion(current), [current]);
  const { labelOf, known } = useZoneLabels(groups);
  const rows = useMemo(() => buildTimezoneRows(groups, search, (zone) => known.get(zone)), [groups, search, known]);

  function choose(timezone: string): void {
    const isValid = isValidIanaTimezone(timezone);
    setIsInvalid(!isValid);
    if (isValid) write({ timezone });
  }

  function renderRow({ item: { kind, name } }: { item: TimezoneRow }) {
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
    <SettingsFrame title={title} scroll={false} contentStyle={styles.content}>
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
      <InlineError message={isInvalid ? t(`${TEXTS}.invalid`) : saveError} />
      <KeyboardRoom style={styles.fill}>
        <View role="radiogroup" aria-label={title} {...choiceKeyProps} style={styles.fill}>
          <FlatList
            data={rows}
            extraData={`${current}/${savingPatch?.timezone}`}
            keyExtractor={({ kind, name }) => `${kind}:${name}`}
            renderItem={renderRow}
            initialNumToRender={FIRST_ROWS}
            windowSize={5}
            keyboardShouldPersistTaps="handled"
          />
        </View>
      </KeyboardRoom>
    </SettingsFrame>
  );
}

const styles = StyleSheet.create({ content: { paddingBottom: 0 }, fill: { flex: 1 } });
