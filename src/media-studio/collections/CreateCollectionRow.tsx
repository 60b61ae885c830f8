import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { createCollection } from '@/api/media/collections';
import { queryKeys } from '@/api/queryKeys';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { useTranslation } from '@/i18n/useTranslation';
import { invalidate } from '@/media-studio/common/mediaQueries';
import { fixedColors } from '@/theme/fixedColors';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { IconButton } from '@/ui/buttons/IconButton';
import { InlineError } from '@/ui/feedback/InlineError';
import { IconPlus } from '@/ui/icons';
import { TextField } from '@/ui/inputs/TextField';
import { useAction } from '@/ui/useAction';

type Props = { type: MediaRunType; onCreated?: (id: string) => void };

/** A name field with its button. After a failure the name stays for another try. */
export function CreateCollectionRow({ type, onCreated }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const cache = useQueryClient();
  const [text, setText] = useState('');
  const name = text.trim();

  const creating = useAction(
    async () => {
      const id = await createCollection(type, name);
      // Only the saved name is removed: the user may have begun the next one behind it.
      setText((typed) => typed.replace(text, ''));
      onCreated?.(id);
      // Until the list shows the new one, only the button's spinner tells that something happens.
      await invalidate(cache, queryKeys.mediaCollectionList(type));
    },
    'common.mediaStudio.errors.generic',
    { whatFailed: 'common.frame.missed.collection' },
  );
  const submit = () => name && creating.run();

  return (
    <View style={styles.block}>
      <View style={styles.row}>
        <TextField
          placeholder={t('common.mediaStudio.collections.namePlaceholder')}
          returnKeyType="done"
          value={text}
          onChangeText={setText}
          // In a browser the next name can follow. On a phone the keyboard would cover what has been created.
          blurOnSubmit={Platform.OS !== 'web'}
          onSubmitEditing={submit}
          containerStyle={styles.field}
        />
        <IconButton
          icon={IconPlus}
          accessibilityLabel={t('common.mediaStudio.collections.create')}
          size={44}
          color={fixedColors.white}
          loading={creating.busy}
          disabled={!name}
          onPress={submit}
          style={[styles.button, { backgroundColor: colors.primary }]}
        />
      </View>
      <InlineError message={creating.error} />
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: spacing.sm },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  field: { flex: 1 },
  button: { borderRadius: radius.md },
});
