import { useState } from 'react';
import { SHARE_EXPIRIES } from '@/core/conversations/list/shareExpiry';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { IconButton } from '@/ui/buttons/IconButton';
import { OutlineButton } from '@/ui/buttons/OutlineButton';
import { IconEye, IconEyeOff } from '@/ui/icons';
import { TextField } from '@/ui/inputs/TextField';
import { AppText } from '@/ui/text/AppText';
import { hiddenTextProps } from './hiddenText';
import { SHARE_TYPE_ICONS, ShareTypeSwitch } from './ShareTypeSwitch';
import type { ShareChoice, ShareType } from './useShareLink';

type Props = { busy: boolean; onSubmit: (choice: ShareChoice) => void };

/** Picking a lifetime submits it. */
export function ShareForm({ busy, onSubmit }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const [shareType, setShareType] = useState<ShareType>('private');
  const [password, setPassword] = useState('');
  const [revealed, setRevealed] = useState(false);

  return (
    <>
      <ShareTypeSwitch selected={shareType} onSelect={setShareType} />
      <AppText variant="caption" color={colors.textMuted}>
        {t(`common.chatList.share.${shareType}Description`)}
      </AppText>
      <TextField
        label={t('common.chatList.share.passwordLabel')}
        placeholder={t('common.chatList.share.passwordPlaceholder')}
        value={password}
        onChangeText={setPassword}
        {...hiddenTextProps(revealed)}
        // An iPhone would curl the quotes in a revealed password.
        keyboardType="ascii-capable"
        autoCapitalize="none"
        autoCorrect={false}
        // Else a password manager fills in the account's own password, which would go out with the link.
        autoComplete="new-password"
        returnKeyType="done"
        trailing={
          <IconButton
            icon={revealed ? IconEyeOff : IconEye}
            accessibilityLabel={t('common.chatList.share.togglePassword')}
            repeats
            onPress={() => setRevealed(!revealed)}
          />
        }
      />
      {SHARE_EXPIRIES.map((expiry) => (
        <OutlineButton
          key={expiry}
          icon={SHARE_TYPE_ICONS[shareType]}
          label={t(`common.chatList.share.expiry.${expiry}`)}
          busy={busy}
          onPress={() => onSubmit({ shareType, password, expiry })}
        />
      ))}
    </>
  );
}
