import { useState } from 'react';
import { StyleSheet } from 'react-native';
import {
  isSupportTicketSubmittable,
  SUPPORT_TICKET_CATEGORIES,
  type SupportTicketForm,
} from '@/core/support/supportTicket';
import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { useUserControls } from '@/settings/useUserControls';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { InlineError } from '@/ui/feedback/InlineError';
import { SuccessText } from '@/ui/feedback/SuccessText';
import { TextField } from '@/ui/inputs/TextField';
import { Card } from '@/ui/layout/Card';
import { SegmentedPills } from '@/ui/settings/SegmentedPills';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { AppText } from '@/ui/text/AppText';
import { useAction } from '@/ui/useAction';
import { sendTicket, useTicketForm } from './ticketForms';

const TEXTS = 'common.mobileSettings.support';

type Props = Pick<SupportTicketForm, 'type'>;

export const SettingsBugReportScreen = () => <SupportTicketScreen type="bug" />;
export const SettingsFeatureRequestScreen = () => <SupportTicketScreen type="feature" />;

export function SupportTicketScreen({ type }: Props) {
  const { t } = useTranslation();
  const { bugReports, featureRequests } = useUserControls().support;
  const isBug = type === 'bug';
  return (
    <SettingsFrame title={t(`common.mobileSettings.stack.${isBug ? 'bugReport' : 'featureRequest'}`)}>
      {(isBug ? bugReports : featureRequests).enabled ? (
        <TicketForm type={type} />
      ) : (
        <SettingsFootnote>{t(`${TEXTS}.disabledByPolicy`)}</SettingsFootnote>
      )}
    </SettingsFrame>
  );
}

function TicketForm({ type }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const { fields, change } = useTicketForm(type);
  const [sentTitle, setSentTitle] = useState<string>();
  const sending = useAction(() => sendTicket(type).then(setSentTitle), `${TEXTS}.sendFailed`, {
    workId: `ticket.${type}`,
    whatFailed: 'common.frame.missed.ticket',
  });

  // The fields are read-only during a send, whose success clears them.
  return (
    <Card>
      <AppText>{t(`${TEXTS}.intro.${type}`)}</AppText>
      <TextField
        placeholder={t(`${TEXTS}.titlePlaceholder`)}
        readOnly={sending.busy}
        value={fields.title}
        onChangeText={(title) => change({ title })}
      />
      <TextField
        multiline
        placeholder={t(`${TEXTS}.descriptionPlaceholder.${type}`)}
        readOnly={sending.busy}
        value={fields.description}
        onChangeText={(description) => change({ description })}
        inputStyle={styles.description}
      />
      <AppText variant="caption" color={colors.textMuted}>
        {t(`${TEXTS}.categoryLabel`)}
      </AppText>
      <SegmentedPills
        accessibilityLabel={t(`${TEXTS}.categoryLabel`)}
        options={SUPPORT_TICKET_CATEGORIES.map((value) => ({ value, label: t(`${TEXTS}.categories.${value}`) }))}
        selected={fields.category}
        disabled={sending.busy}
        onSelect={(category) => change({ category })}
      />
      <PrimaryButton
        disabled={!isSupportTicketSubmittable(fields)}
        loading={sending.busy}
        onPress={() => sending.run()}
      >
        {t(`${TEXTS}.send`)}
      </PrimaryButton>
      {sentTitle !== undefined && <SuccessText>{t(`${TEXTS}.sent`, { title: sentTitle })}</SuccessText>}
      <InlineError message={sending.error} />
    </Card>
  );
}

const styles = StyleSheet.create({ description: { minHeight: 140 } });
