import { buildPortalWebUrl, portalDisplayHost } from '@/core/portal/portalWebAddress';
import { WebPortalNoticeView } from '@/ui/settings/WebPortalNoticeView';
import { useBaseUrl } from './useBaseUrl';

type Props = {
  /** What the user has to do on the web portal. */
  message: string;
  /** A page of the portal; without one, its start page. */
  path?: string;
};

/** For a feature that is managed on the web portal: leads to the portal that the user signed in to. */
export function WebPortalNotice({ message, path }: Props) {
  const baseUrl = useBaseUrl();
  const portal = baseUrl ? { host: portalDisplayHost(baseUrl), url: buildPortalWebUrl(baseUrl, path) } : null;
  return <WebPortalNoticeView message={message} portal={portal} />;
}
