import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { displayValue } from '@/core/web-tools/boundedJson';
import { useTranslation } from '@/i18n/useTranslation';
import { spacing } from '@/theme/scales';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { OutputBox } from './OutputBox';

type Props = { extraFields?: readonly [string, unknown][]; rawYaml?: string };

export function ToolOutputTechnicalSection({ extraFields = [], rawYaml }: Props) {
  const { t } = useTranslation();
  const [isShown, setShown] = useState(false);
  if (extraFields.length === 0 && !rawYaml) return null;

  return (
    <View style={styles.section}>
      <PrimaryButton variant="secondary" onPress={() => setShown(!isShown)}>
        {t(`common.chat.toolOutput.${isShown ? 'hideTechnical' : 'showTechnical'}`)}
      </PrimaryButton>
      {isShown && extraFields.length > 0 && (
        <OutputBox monospaced text={extraFields.map(([key, value]) => `${key}: ${displayValue(value)}`).join('\n')} />
      )}
      {isShown && rawYaml ? <OutputBox monospaced muted text={rawYaml} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({ section: { gap: spacing.sm } });
