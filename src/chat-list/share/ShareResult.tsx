import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { logWarning } from '@/platform/log';
import { share } from '@/platform/share/share';
import { radius, spacing } from '@/theme/scales';
import { OutlineButton } from '@/ui/buttons/OutlineButton';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { copyText } from '@/ui/copyText';
import { IconShare } from '@/ui/icons';
import { TextField } from '@/ui/inputs/TextField';
import { pairedButton } from '@/ui/layout/wrappingItem';
import type { ShareLink } from './useShareLink';

const COPIED_MS = 2000;

export function ShareResult({ link: { url, shareType } }: { link: ShareLink }) {
  const { t } = useTranslation();
  const [copied, setCopied] = useState(false);

  useEffect(() => {
    if (!copied) return undefined;
    const timer = setTimeout(() => setCopied(false), COPIED_MS);
    return () => clearTimeout(timer);
  }, [copied]);

  const handleCopy = () =>
    copyText(url).then(
      () => setCopied(true),
      (error: unknown) => logWarning('ShareChatSheet', 'failed to copy the link', error),
    );

  const handleNativeShare = () =>
    share
      .shareText({ message: url })
      .catch((error: unknown) => logWarning('ShareChatSheet', 'failed to open the share sheet', error));

  return (
    <>
      <TextField
        label={t(`common.chatList.share.${shareType}Hint`)}
        accessibilityLabel={t('common.chatList.shareLink')}
        value={url}
        editable={false}
        multiline
        numberOfLines={4}
      />
      <View style={styles.buttons}>
        <PrimaryButton onPress={handleCopy} style={[styles.button, pairedButton()]}>
          {t(copied ? 'common.chat.messageActions.copied' : 'common.chat.messageActions.copy')}
        </PrimaryButton>
        {share.canShareText() && (
          <OutlineButton
            icon={IconShare}
            label={t('common.chatList.share.nativeShare')}
            onPress={handleNativeShare}
            style={[styles.button, pairedButton()]}
          />
        )}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm, marginTop: spacing.xs },
  button: { justifyContent: 'center', paddingHorizontal: spacing.md, borderRadius: radius.md },
});
