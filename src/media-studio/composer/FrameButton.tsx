import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { IconButton } from '@/ui/buttons/IconButton';
import { OutlineButton } from '@/ui/buttons/OutlineButton';
import { IconPhoto, IconX } from '@/ui/icons';

export type FramePicker = { busy: boolean; run: () => void };

type Props = { name: 'startImage' | 'endImage'; isSet: boolean; picker: FramePicker; onClear: () => void };

export function FrameButton({ name, isSet, picker, onClear }: Props) {
  const { t } = useTranslation();
  const idleLabel = t(isSet ? `common.mediaStudio.fields.${name}Set` : `common.mediaStudio.fields.${name}`);
  return (
    <View style={styles.row}>
      <OutlineButton
        icon={IconPhoto}
        label={picker.busy ? t('common.mediaStudio.fields.frameUploading') : idleLabel}
        busy={picker.busy}
        highlighted={isSet}
        onPress={picker.run}
      />
      {isSet && (
        <IconButton
          icon={IconX}
          iconSize={16}
          accessibilityLabel={t('common.mediaStudio.fields.frameClear')}
          onPress={onClear}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', alignItems: 'center' } });
