import { createElement } from 'react';
import { holdsEncryptedText, withoutCiphertext } from '@/core/encryption/fieldEnvelope';
import { useTranslation } from '@/i18n/useTranslation';
import { resolveMentionIcon } from '@/messages/resolveMentionIcon';
import { useTheme } from '@/theme/useAppTheme';
import { IconChevronRight, IconLock } from '@/ui/icons';
import { ListRow } from '@/ui/list/ListRow';
import { AppText } from '@/ui/text/AppText';

type Props = {
  title: string;
  subtitle?: string;
  icon?: string;
  badge?: string;
  /** Tints the icon in the primary colour. */
  accented: boolean;
  opensLevel: boolean;
  onPress?: () => void;
};

export function MentionRow({ subtitle = '', icon, badge, accented, opensLevel, onPress, ...props }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const isEncrypted = [props.title, subtitle].some(holdsEncryptedText);
  const title = withoutCiphertext(props.title, t('common.mobileKnowledgebase.encrypted'));
  return (
    <ListRow
      aria-label={title}
      leading={createElement(isEncrypted ? IconLock : resolveMentionIcon(icon), {
        size: 20,
        color: accented ? colors.primary : colors.icon,
      })}
      title={title}
      titleLines={1}
      detail={withoutCiphertext(subtitle, t('common.mobileKnowledgebase.encrypted'))}
      detailLines={1}
      trailing={
        <>
          {badge ? (
            <AppText variant="caption" color={colors.textMuted} numberOfLines={1}>
              {badge}
            </AppText>
          ) : null}
          {opensLevel && <IconChevronRight size={18} color={colors.iconMuted} />}
        </>
      }
      onPress={onPress}
    />
  );
}
