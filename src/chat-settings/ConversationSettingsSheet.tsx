import { useState, type ComponentType } from 'react';
import {
  getConversationSettingsTitleByView,
  getInitialConversationSettingsViewState,
  navigateConversationSettingsBack,
  rowLabelKey,
  shouldResetConversationSettingsOnClose,
  type ConversationSettingsView,
} from '@/core/chat-settings/conversationSettingsViews';
import type { AiField } from '@/core/models/modelSupport';
import type { ModelEntry } from '@/core/models/types';
import { useTranslation } from '@/i18n/useTranslation';
import { useTheme } from '@/theme/useAppTheme';
import { BottomSheetShell } from '@/ui/sheets/BottomSheetShell';
import { SheetBody } from '@/ui/sheets/SheetBody';
import { SheetHeader } from '@/ui/sheets/SheetHeader';
import { useAction } from '@/ui/useAction';
import {
  ExtendedCacheRetentionView,
  FastModeView,
  OutputModeView,
  ReasoningEffortView,
  VerbosityView,
} from './conversation/optionViews';
import { RootView } from './conversation/RootView';
import type { DetailViewProps } from './conversation/SettingDetailLayout';
import { TemperatureView } from './conversation/TemperatureView';
import { ModelPickerSheet } from './ModelPickerSheet';

type Props = {
  visible: boolean;
  /** The conversation's id, or `CHAT_SETTINGS_DRAFT_KEY` for the new chat. */
  settingsKey: string;
  model: ModelEntry | null | undefined;
  models: readonly ModelEntry[];
  defaultModelId?: string | null;
  selectedModelId?: string | null;
  showContextWindow?: boolean;
  onClose: () => void;
  onSelectModel: (modelId: string) => void;
};

type SheetState = { view: ConversationSettingsView; pickerOpen: boolean };

const OPENING_STATE: SheetState = {
  view: getInitialConversationSettingsViewState(),
  pickerOpen: false,
};

const DETAIL_VIEWS: Record<AiField, ComponentType<DetailViewProps>> = {
  temperature: TemperatureView,
  reasoningEffort: ReasoningEffortView,
  verbosity: VerbosityView,
  maxOutputMode: OutputModeView,
  fastMode: FastModeView,
  extendedCacheRetention: ExtendedCacheRetentionView,
};

const TITLE_KEYS = {
  root: 'common.chat.conversationSettings.title',
  temperature: 'common.chat.conversationSettings.temperature.title',
  reasoningEffort: rowLabelKey('reasoningEffort'),
  verbosity: rowLabelKey('verbosity'),
  maxOutputMode: rowLabelKey('maxOutputMode'),
  fastMode: rowLabelKey('fastMode'),
  extendedCacheRetention: rowLabelKey('extendedCacheRetention'),
} as const;

/** The open chat's model and that model's options. */
export function ConversationSettingsSheet({ visible, settingsKey, model, onClose, onSelectModel, ...picker }: Props) {
  const { t } = useTranslation();
  const { colors } = useTheme();
  const [state, setState] = useState(OPENING_STATE);
  if (shouldResetConversationSettingsOnClose(visible) && state !== OPENING_STATE) setState(OPENING_STATE);
  const change = (fields: Partial<SheetState>) => setState((current) => ({ ...current, ...fields }));
  const { view, pickerOpen } = state;
  const DetailView = view === 'root' ? null : DETAIL_VIEWS[view];

  // By the time a slow save ends, the user may be in another option's view.
  const leaveAppliedView = () =>
    setState((current) => (current.view === view ? { ...current, view: navigateConversationSettingsBack() } : current));
  const applying = useAction(
    (save: () => Promise<void>) => save().finally(leaveAppliedView),
    'common.chat.settings.notSaved',
    { overlaps: true, isShown: visible },
  );

  return (
    <>
      <BottomSheetShell
        visible={visible}
        onClose={() => {
          applying.clearError();
          onClose();
        }}
        sizing="snap"
        sheetBackgroundColor={colors.cardMuted}
        // At half height, Apply would be out of sight below the four to six efforts.
        initialSnapIndex={view === 'reasoningEffort' ? 1 : 0}
        backdropAccessibilityLabel={t('common.chat.settings.closeConversationBackdrop')}
      >
        <SheetHeader
          mode={view}
          title={t(getConversationSettingsTitleByView(view, TITLE_KEYS))}
          onClose={onClose}
          onBack={() => change({ view: navigateConversationSettingsBack() })}
        />
        <SheetBody key={view}>
          {DetailView ? (
            <DetailView key={settingsKey} model={model} settingsKey={settingsKey} onApply={applying.run} />
          ) : (
            <RootView
              model={model}
              settingsKey={settingsKey}
              saveError={applying.error}
              onNavigate={(field) => change({ view: field })}
              onOpenModelPicker={() => change({ pickerOpen: true })}
            />
          )}
        </SheetBody>
      </BottomSheetShell>
      <ModelPickerSheet
        {...picker}
        visible={visible && pickerOpen}
        stackBehavior="push"
        onClose={() => change({ pickerOpen: false })}
        onSelect={(modelId) => {
          applying.clearError();
          onSelectModel(modelId);
        }}
      />
    </>
  );
}
