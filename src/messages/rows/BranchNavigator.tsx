import { StyleSheet, View } from 'react-native';
import type { BranchNavigatorState } from '@/core/dialog/types';
import type { MessageModel } from '@/core/messages/types';
import type { ModelEntry } from '@/core/models/types';
import type { ChatView } from '@/core/settings/types';
import { useTranslation } from '@/i18n/useTranslation';
import { messageText } from '@/theme/messageTypography';
import { radius, spacing } from '@/theme/scales';
import { useTheme } from '@/theme/useAppTheme';
import { ModelProviderIcon } from '@/ui/artwork/ModelProviderIcon';
import { IconButton } from '@/ui/buttons/IconButton';
import { Spinner } from '@/ui/feedback/Spinner';
import { IconChevronLeft, IconChevronRight, IconGitBranch } from '@/ui/icons';
import { AppText } from '@/ui/text/AppText';

const ROOM = { top: 10, right: 10, bottom: 10, left: 10 };
/** A sent message takes taps itself, so the room ends half-way to it. */
const ROOM_UNDER_BUBBLE = { ...ROOM, top: 3 };

type ControlsProps = {
  state: BranchNavigatorState;
  disabled?: boolean;
  /** The chosen version is on its way. */
  isSwitching?: boolean;
  onPrevious: () => void;
  onNext: () => void;
};

type Props = ControlsProps & { chatView: ChatView; branchModel?: ModelEntry | MessageModel | null };

/** Steps through the edits of a message or the versions of an answer. */
export function BranchNavigator({ chatView, branchModel, ...controls }: Props) {
  const { colors } = useTheme();
  const { branchType, isRootLevel } = controls.state;
  const glyph = (
    <View aria-hidden>
      <IconGitBranch size={18} color={colors.textFaint} />
    </View>
  );

  if (branchType === 'user') {
    return (
      <View style={styles.navigator}>
        <BranchNavControls {...controls} />
        {glyph}
      </View>
    );
  }
  return (
    <View style={styles.navigator}>
      {glyph}
      {chatView === 'advanced' && !isRootLevel && branchModel && <ModelChip model={branchModel} />}
      <BranchNavControls {...controls} />
    </View>
  );
}

function BranchNavControls({ state, disabled, isSwitching, onPrevious, onNext }: ControlsProps) {
  const { branchType, currentIndex, totalBranches } = state;
  const { t } = useTranslation();
  const { colors } = useTheme();
  const stepProps = (isPossible: boolean) => {
    const isOff = disabled || !isPossible;
    const color = isOff ? colors.textFaint : colors.iconMuted;
    const hitSlop = branchType === 'user' ? ROOM_UNDER_BUBBLE : ROOM;
    return { repeats: true, size: 32, iconSize: 18, hitSlop, disabled: isOff, color };
  };

  return (
    <View style={styles.controls}>
      <IconButton
        icon={IconChevronLeft}
        accessibilityLabel={t('common.chat.branch.previous')}
        onPress={onPrevious}
        {...stepProps(currentIndex > 0)}
      />
      {isSwitching ? (
        <Spinner style={styles.counter} />
      ) : (
        <AppText color={colors.textMuted} style={styles.counter}>
          {t('common.chat.branch.counter', { current: currentIndex + 1, total: totalBranches })}
        </AppText>
      )}
      <IconButton
        icon={IconChevronRight}
        accessibilityLabel={t('common.chat.branch.next')}
        onPress={onNext}
        {...stepProps(currentIndex < totalBranches - 1)}
      />
    </View>
  );
}

function ModelChip({ model }: { model: ModelEntry | MessageModel }) {
  const { colors } = useTheme();
  return (
    <View style={[styles.chip, { backgroundColor: colors.card, borderColor: colors.border }]}>
      <ModelProviderIcon model={model} size={16} />
      <AppText numberOfLines={1} color={colors.textMuted} style={styles.modelName}>
        {model.name}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  navigator: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, marginTop: 6 },
  controls: { flexDirection: 'row', alignItems: 'center', marginStart: 'auto' },
  counter: { ...messageText.note, minWidth: 40, textAlign: 'center' },
  chip: {
    maxWidth: 200,
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: spacing.sm,
    paddingVertical: spacing.xs,
    borderRadius: radius.md,
    borderWidth: StyleSheet.hairlineWidth,
  },
  modelName: { ...messageText.note, flexShrink: 1 },
});
