import '@/platform/intl/supportedValues';
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { buildTimezoneRows, type TimezoneRow } from '@/core/preferences/timezoneRows';
import { detectSystemTimezone, groupTimezonesByRegion, isValidIanaTimezone } from '@/core/time/timezones';
import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { useSettingsWrite } from '@/settings/useSettingsWrite';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { Spinner } from '@/ui/feedback/Spinner';
import { useShownTogether } from '@/ui/feedback/useShownTogether';
import { IconCheck, IconSearch } from '@/ui/icons';
import { TextField } from '@/ui/inputs/TextField';
import { KeyboardAvoidingView } from '@/ui/keyboard/KeyboardAvoidingView';
import { choiceKeyProps } from '@/ui/keyboard/keyboardProps';
import { ContentColumn } from '@/ui/layout/ContentColumn';
import { ScrollFade } from '@/ui/layout/ScrollFade';
import { ListRow } from '@/ui/list/ListRow';
import { SettingIcon } from '@/ui/settings/SettingIcon';
import { SettingsSectionHeader } from '@/ui/settings/SettingsSectionHeader';
import { useZoneLabels } from './useZoneLabels';
import { ZoneList } from './ZoneList';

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
      <ContentColumn style={styles.top}>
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
      </ContentColumn>
      <KeyboardAvoidingView style={styles.fill}>
        <ScrollFade />
        <View role="radiogroup" aria-label={title} {...choiceKeyProps} style={styles.fill}>
          {mayShowRows ? (
            // Results start at their top, the full list at the chosen zone.
            <ZoneList
              key={String(isSearching)}
              rows={rows}
              current={isSearching ? undefined : current}
              renderRow={renderRow}
            />
          ) : (
            <Spinner fill />
          )}
        </View>
      </KeyboardAvoidingView>
    </SettingsFrame>
  );
}

const styles = StyleSheet.create({
  content: { gap: 0, paddingHorizontal: 0, paddingBottom: 0 },
  top: { gap: spacing.md, paddingHorizontal: spacing.lg, paddingBottom: spacing.md },
  fill: { flex: 1 },
});
