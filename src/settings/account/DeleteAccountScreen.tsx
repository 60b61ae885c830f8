import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useUserProfile } from '@/auth/useUserProfile';
import {
  canInitiateDeletion,
  DELETE_ACCOUNT_FINAL_PHRASE,
  DELETE_ACCOUNT_INITIATE_PHRASE,
  isPhraseConfirmed,
} from '@/core/account-deletion/deletionRequests';
import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { useUserControls } from '@/settings/useUserControls';
import { WebPortalNotice } from '@/settings/WebPortalNotice';
import { spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { PrimaryButton } from '@/ui/buttons/PrimaryButton';
import { TextField, type TextFieldProps } from '@/ui/inputs/TextField';
import { Card } from '@/ui/layout/Card';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { AppText } from '@/ui/text/AppText';
import { useAccountDeletion } from './useAccountDeletion';

const TEXTS = 'common.mobileSettings.deleteAccount';

export function DeleteAccountScreen() {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const profile = useUserProfile();
  const { enabled } = useUserControls().account.selfDeletion;
  const { step, initiating, executing, goBack } = useAccountDeletion();
  const [email, setEmail] = useState('');
  const [firstPhrase, setFirstPhrase] = useState('');
  const [finalPhrase, setFinalPhrase] = useState('');
  const title = t('common.mobileSettings.stack.deleteAccount');

  if (step.name === 'done') {
    return (
      <SettingsFrame title={title}>
        <Card>
          <AppText variant="title">{t(`${TEXTS}.completedTitle`)}</AppText>
          <AppText color={colors.textMuted}>{t(`${TEXTS}.completedBody`)}</AppText>
        </Card>
      </SettingsFrame>
    );
  }
  if (step.name === 'notAvailable') {
    return (
      <SettingsFrame title={title}>
        <SettingsFootnote>{t(`${TEXTS}.notAvailableOnInstance`)}</SettingsFootnote>
        <WebPortalNotice message={t(`${TEXTS}.manageOnWeb`)} />
      </SettingsFrame>
    );
  }

  // The key starts each step at its top, where the warning is.
  return (
    <SettingsFrame key={step.name} title={title} error={(step.name === 'final' ? executing : initiating).error}>
      {!enabled && <SettingsFootnote>{t(`${TEXTS}.disabledByPolicy`)}</SettingsFootnote>}
      {enabled && step.name === 'confirm' && (
        <WarningCard title={t(`${TEXTS}.warningTitle`)} body={t(`${TEXTS}.warningBody`)}>
          <TextField
            label={t(`${TEXTS}.emailLabel`)}
            placeholder={profile.email ?? ''}
            keyboardType="email-address"
            autoCapitalize="none"
            autoCorrect={false}
            value={email}
            onChangeText={setEmail}
          />
          <PhraseField phrase={DELETE_ACCOUNT_INITIATE_PHRASE} value={firstPhrase} onChangeText={setFirstPhrase} />
          <PrimaryButton
            variant="danger"
            disabled={!canInitiateDeletion(email, firstPhrase)}
            loading={initiating.busy}
            onPress={() => initiating.run(email)}
          >
            {t(`${TEXTS}.continue`)}
          </PrimaryButton>
        </WarningCard>
      )}
      {enabled && step.name === 'final' && (
        <WarningCard title={t(`${TEXTS}.finalTitle`)} body={t(`${TEXTS}.finalBody`)}>
          {step.counts.map(({ kind, count }) => (
            <View key={kind} accessible style={styles.count}>
              <AppText color={colors.textMuted}>{t(`${TEXTS}.counts.${kind}`)}</AppText>
              <AppText>{String(count)}</AppText>
            </View>
          ))}
          <PhraseField phrase={DELETE_ACCOUNT_FINAL_PHRASE} value={finalPhrase} onChangeText={setFinalPhrase} />
          <PrimaryButton
            variant="danger"
            disabled={!isPhraseConfirmed(finalPhrase, DELETE_ACCOUNT_FINAL_PHRASE)}
            loading={executing.busy}
            onPress={() => executing.run(step)}
          >
            {t(`${TEXTS}.executeButton`)}
          </PrimaryButton>
          <PrimaryButton variant="ghost" disabled={executing.busy} onPress={goBack}>
            {t(`${TEXTS}.back`)}
          </PrimaryButton>
        </WarningCard>
      )}
      <SettingsFootnote>{t(`${TEXTS}.rateLimitNote`)}</SettingsFootnote>
    </SettingsFrame>
  );
}

function WarningCard({ title, body, children }: { title: string; body: string; children: ReactNode }) {
  const { colors } = useTheme();
  return (
    <Card>
      <AppText variant="title" role="heading" aria-level={2} color={colors.errorText}>
        {title}
      </AppText>
      <AppText>{body}</AppText>
      {children}
    </Card>
  );
}

function PhraseField({ phrase, ...field }: TextFieldProps & { phrase: string }) {
  const { t } = useTranslation();
  return (
    <TextField
      label={t(`${TEXTS}.phraseLabel`, { phrase })}
      placeholder={phrase}
      autoCapitalize="characters"
      autoCorrect={false}
      {...field}
    />
  );
}

const styles = StyleSheet.create({ count: { flexDirection: 'row', justifyContent: 'space-between', gap: spacing.md } });
