import { useQuery } from '@tanstack/react-query';
import { portalVersionQuery } from '@/api/services/portalVersion';
import { resolveAppVersionDisplay } from '@/core/portal/portalVersion';
import { mobileConfig } from '@/platform/buildSettings/buildSettings';
import { VersionFootnoteView } from '@/ui/settings/VersionFootnoteView';

export function AppVersionFootnote() {
  const { data: portal } = useQuery(portalVersionQuery);
  return <VersionFootnoteView {...resolveAppVersionDisplay(portal, mobileConfig.appVersion, mobileConfig.appBuild)} />;
}
