import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { MediaImage } from '@/media/MediaImage';
import { fixedColors } from '@/theme/fixedColors';
import { spacing } from '@/theme/scales';
import { IconButton } from '@/ui/buttons/IconButton';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconDownload, IconX } from '@/ui/icons';
import { ModalLayer } from '@/ui/overlay/ModalLayer';
import { Pressable } from '@/ui/press/Pressable';

type Props = {
  visible: boolean;
  uri: string;
  label: string;
  isSharing: boolean;
  onShare: () => void;
  onClose: () => void;
};

export function FullscreenImage({ visible, uri, label, isSharing, onShare, onClose }: Props) {
  const { t } = useTranslation();
  const roundButton = { size: 52, iconSize: 24, color: fixedColors.white, style: styles.button };

  return (
    <ModalLayer visible={visible} onRequestClose={onClose}>
      <View role="dialog" aria-label={label} tabIndex={-1} style={styles.layer}>
        <Pressable aria-hidden tabIndex={-1} onPress={() => onClose()} style={StyleSheet.absoluteFill} />
        <MediaImage
          uri={uri}
          fit="contain"
          accessibilityLabel={label}
          placeholder={<Spinner color={fixedColors.white} />}
          style={styles.image}
        />
        <View style={styles.buttons}>
          <IconButton
            {...roundButton}
            icon={IconDownload}
            accessibilityLabel={t('common.chat.inlineMedia.share')}
            loading={isSharing}
            onPress={() => onShare()}
          />
          <IconButton
            {...roundButton}
            icon={IconX}
            accessibilityLabel={t('common.chat.inlineMedia.closeFullscreen')}
            onPress={() => onClose()}
          />
        </View>
      </View>
    </ModalLayer>
  );
}

const styles = StyleSheet.create({
  layer: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.xl,
    backgroundColor: fixedColors.mediaBackdrop,
  },
  // The box is larger than the fitted picture, and a tap beside the picture has to reach the backdrop.
  image: { width: '94%', height: '70%', pointerEvents: 'none' },
  buttons: { flexDirection: 'row', gap: spacing.xl },
  button: { backgroundColor: fixedColors.controlOnMedia },
});
