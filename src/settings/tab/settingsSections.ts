import type { Href } from 'expo-router';
import type { UserControls } from '@/core/policy/userControls';

type Gated = { isVisible?: (controls: UserControls) => boolean };

const SECTIONS = [
  {
    id: 'account',
    rows: [
      { id: 'profile', route: '/settings/profile' },
      { id: 'language', route: '/settings/language' },
      { id: 'usage', route: '/settings/usage' },
      { id: 'sessions', route: '/settings/sessions' },
      { id: 'dataExport', route: '/settings/data-export', isVisible: ({ account }) => account.dataExport.visible },
      {
        id: 'deleteAccount',
        route: '/settings/delete-account',
        isVisible: ({ account }) => account.selfDeletion.visible,
      },
    ],
  },
  {
    id: 'preferences',
    rows: [
      { id: 'defaultModel', route: '/settings/preferences-model' },
      { id: 'timezone', route: '/settings/timezone' },
      { id: 'chatBehavior', route: '/settings/chat-behavior' },
      { id: 'workerModel', route: '/settings/worker-model', isVisible: ({ workerModel }) => workerModel.visible },
      { id: 'imageProcessing', route: '/settings/image-processing' },
      { id: 'orvaneMode', route: '/settings/orvane-mode', isVisible: ({ orvane }) => orvane.mode.visible },
    ],
  },
  {
    id: 'security',
    rows: [
      { id: 'encryption', route: '/settings/security-encryption' },
      {
        id: 'orvaneManager',
        route: '/settings/orvane-manager',
        isVisible: ({ orvane }) => orvane.languages.visible || orvane.regions.visible,
      },
      { id: 'privacy', route: '/settings/privacy' },
    ],
  },
  {
    id: 'dataConnections',
    rows: [
      { id: 'storage', route: '/settings/storage' },
      {
        id: 'connectedServices',
        route: '/settings/connected-services',
        isVisible: ({ settingsTabs }) => settingsTabs.connectedServices.visible,
      },
      { id: 'apiKeys', route: '/settings/api-keys', isVisible: ({ settingsTabs }) => settingsTabs.apiKeys.visible },
      { id: 'mcpServers', route: '/settings/mcp-servers' },
      { id: 'shares', route: '/settings/shares', isVisible: ({ settingsTabs }) => settingsTabs.sharedContent.visible },
      { id: 'priming', route: '/settings/priming' },
    ],
  },
  {
    id: 'support',
    isVisible: ({ settingsTabs }) => settingsTabs.support.visible,
    rows: [
      { id: 'helpDocs', route: '/settings/help-docs' },
      { id: 'bugReport', route: '/settings/bug-report', isVisible: ({ support }) => support.bugReports.visible },
      {
        id: 'featureRequest',
        route: '/settings/feature-request',
        isVisible: ({ support }) => support.featureRequests.visible,
      },
    ],
  },
] as const satisfies (Gated & { id: string; rows: (Gated & { id: string; route: Href })[] })[];

type Section = (typeof SECTIONS)[number];
type Row = Section['rows'][number];

export type SettingsRowId = Row['id'];

/** The rows that the policy shows. */
export function listSettingsSections(controls: UserControls): { id: Section['id']; rows: Row[] }[] {
  const isVisible = (item: Gated & { id: string }) => item.isVisible?.(controls) ?? true;
  return SECTIONS.filter(isVisible).map(({ id, rows }) => ({ id, rows: [...rows].filter(isVisible) }));
}
