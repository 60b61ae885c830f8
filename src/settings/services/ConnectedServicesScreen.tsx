import { useQuery } from '@tanstack/react-query';
import { queryKeys } from '@/api/queryKeys';
import { fetchActiveCredentials, fetchExternalSources, fetchMcpServers } from '@/api/services/connections';
import { usePublicConfig } from '@/api/sharedQueries';
import { useTranslation } from '@/i18n/useTranslation';
import { SettingsFrame } from '@/settings/SettingsFrame';
import { SettingsSection } from '@/settings/SettingsSection';
import { useUserControls } from '@/settings/useUserControls';
import { WebPortalNotice } from '@/settings/WebPortalNotice';
import { IconCloud, type IconComponent, IconMail, IconRss } from '@/ui/icons';
import { SettingsFootnote } from '@/ui/settings/SettingsFootnote';
import { SettingsGroup } from '@/ui/settings/SettingsGroup';
import { SettingValueRow } from '@/ui/settings/SettingValueRow';

const TEXTS = 'common.mobileSettings.connectedServices';

type Service = {
  id: 'office365' | 'imap' | 'externalSources' | 'mcpServers';
  icon: IconComponent;
  queryKey: readonly string[];
  read: () => Promise<unknown[]>;
};

const SERVICES: Service[] = [
  {
    id: 'office365',
    icon: IconMail,
    queryKey: queryKeys.credentials('office365'),
    read: () => fetchActiveCredentials('office365'),
  },
  { id: 'imap', icon: IconMail, queryKey: queryKeys.credentials('imap'), read: () => fetchActiveCredentials('imap') },
  { id: 'externalSources', icon: IconRss, queryKey: queryKeys.externalSources, read: () => fetchExternalSources() },
  { id: 'mcpServers', icon: IconCloud, queryKey: queryKeys.mcpServers, read: () => fetchMcpServers() },
];

export function ConnectedServicesScreen() {
  const { t } = useTranslation();
  const gates = useUserControls().connectedServices;
  // Every gate is open until the policy is known, and a hidden row must make no request.
  const isPolicyKnown = !usePublicConfig().isPending;
  return (
    <SettingsFrame title={t('common.mobileSettings.stack.connectedServices')}>
      <SettingsSection title={t(`${TEXTS}.statusSection`)}>
        <SettingsGroup>
          {SERVICES.filter(({ id }) => id === 'mcpServers' || gates[id].visible).map((service) => (
            <ServiceRow key={service.id} {...service} mayRead={isPolicyKnown || service.id === 'mcpServers'} />
          ))}
        </SettingsGroup>
        <SettingsFootnote>{t(`${TEXTS}.readOnlyHelp`)}</SettingsFootnote>
        <WebPortalNotice message={t(`${TEXTS}.manageOnWeb`)} />
      </SettingsSection>
    </SettingsFrame>
  );
}

function ServiceRow({ id, icon, queryKey, read, mayRead }: Service & { mayRead: boolean }) {
  const { t } = useTranslation();
  const { data, isError } = useQuery({ queryKey, queryFn: read, enabled: mayRead });

  function describeStatus(): string {
    if (isError) return t(`${TEXTS}.unavailable`);
    if (!data) return '…';
    return data.length > 0 ? t(`${TEXTS}.connectedCount`, { count: data.length }) : t(`${TEXTS}.notConnected`);
  }

  return <SettingValueRow icon={icon} label={t(`${TEXTS}.${id}`)} value={describeStatus()} />;
}
