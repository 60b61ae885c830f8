import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ModelEntry } from '@/core/models/types';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { pairedButton } from '@/ui/layout/wrappingItem';

/** What the view of each model option takes. */
export type DetailViewProps = {
  model: ModelEntry | null | undefined;
  settingsKey: string;
  /** The chat uses the value at once; `save` fails when the portal doesn't store it. */
  onApply: (save: () => Promise<void>) => void;
};

type Props = { children: ReactNode; onApply: () => void; onReset: () => void };

export function SettingDetailLayout({ children, onApply, onReset }: Props) {
  const { t } = useTranslation();
  return (
    <>
      {children}
      <View style={styles.footer}>
        <PrimaryButton variant="secondary" onPress={onReset} style={pairedButton()}>
          {t('common.chat.conversationSettings.resetToDefault')}
        </PrimaryButton>
        <PrimaryButton onPress={onApply} style={pairedButton()}>
          {t('common.chat.conversationSettings.apply')}
        </PrimaryButton>
      </View>
    </>
  );
}

const styles = StyleSheet.create({ footer: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md } });
