import { useState } from 'react';
import {
  getInitialSheetViewState,
  getSheetTitleByView,
  navigateBack,
  type SheetView,
} from '@/core/chat-settings/sheetViews';
import type { ChatPluginSelection } from '@/core/settings/types';
import { CreateFolderButton } from '@/folders/CreateFolderButton';
import { useTranslation } from '@/i18n/useTranslation';
import { SheetBody } from '@/ui/sheets/SheetBody';
import { SheetHeader } from '@/ui/sheets/SheetHeader';
import { useAction } from '@/ui/useAction';
import { changePlugins } from './changeChatSettings';
import { ChatSettingsHubView } from './ChatSettingsHubView';
import { ChatViewPickerView } from './ChatViewPickerView';
import { EncryptionView } from './EncryptionView';
import { FolderView } from './FolderView';
import { KnowledgeContextView } from './KnowledgeContextView';
import { PluginsView } from './PluginsView';
import { RootView, type AttachmentProps } from './RootView';

type Props = AttachmentProps & { settingsKey: string; onSearchFocus: () => void; onClose: () => void };

const TITLE_KEYS = {
  root: 'common.chat.settings.addToChat',
  settingsHub: 'common.chat.settings.chatSettings',
  chatView: 'common.chat.settings.chatView.title',
  folder: 'common.chat.settings.folder.title',
  encryption: 'common.chat.settings.rows.encryption',
  knowledge: 'common.chat.settings.rows.knowledgeContext',
  plugins: 'common.chat.settings.rows.plugins',
} as const;

/** The seven views that replace each other in the sheet. Mounted anew for each opening, which so starts at the root. */
export function ChatSettingsViews({ settingsKey, onSearchFocus, onClose, ...attachments }: Props) {
  const { t } = useTranslation();
  const [{ view, showCreateFolder }, setState] = useState(getInitialSheetViewState);
  const choosingPlugins = useAction(
    (plugins: Partial<ChatPluginSelection>) => changePlugins(settingsKey, plugins),
    'common.chat.settings.notSaved',
    { overlaps: true },
  );

  const navigate = (target: SheetView) => setState({ view: target, showCreateFolder: false });
  const showCreateForm = (show: boolean) => setState((state) => ({ ...state, showCreateFolder: show }));
  // By the time a slow move ends, the user may be in another view.
  const leaveFolderView = () => setState((state) => (state.view === 'folder' ? getInitialSheetViewState() : state));

  return (
    <>
      <SheetHeader
        mode={view}
        title={t(getSheetTitleByView(view, TITLE_KEYS))}
        onClose={onClose}
        onBack={() => navigate(navigateBack(view))}
        right={view === 'folder' && <CreateFolderButton onPress={() => showCreateForm(true)} />}
      />
      {view === 'folder' ? (
        <FolderView
          settingsKey={settingsKey}
          showCreateForm={showCreateFolder}
          onShowCreateForm={showCreateForm}
          onSearchFocus={onSearchFocus}
          onComplete={leaveFolderView}
        />
      ) : (
        <SheetBody key={view}>
          {view === 'root' && <RootView settingsKey={settingsKey} onNavigate={navigate} {...attachments} />}
          {view === 'settingsHub' && <ChatSettingsHubView settingsKey={settingsKey} onNavigate={navigate} />}
          {view === 'chatView' && <ChatViewPickerView settingsKey={settingsKey} />}
          {view === 'encryption' && <EncryptionView settingsKey={settingsKey} />}
          {view === 'knowledge' && <KnowledgeContextView settingsKey={settingsKey} />}
          {view === 'plugins' && (
            <PluginsView settingsKey={settingsKey} onChange={choosingPlugins.run} error={choosingPlugins.error} />
          )}
        </SheetBody>
      )}
    </>
  );
}
