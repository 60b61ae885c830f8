import type { IncomingMessage, ServerResponse } from 'node:http';
import { deletionRoutes } from './account/deletionRoutes.ts';
import { supportRoutes } from './account/supportRoutes.ts';
import { usageRoutes } from './account/usageRoutes.ts';
import { consentRoutes } from './auth/consentRoutes.ts';
import { openIdRoutes } from './auth/openIdRoutes.ts';
import { signInRoutes } from './auth/signInRoutes.ts';
import { chatRoutes } from './chat/chatRoutes.ts';
import { createControl, type PortalControl } from './control/createControl.ts';
import { testRoutes } from './control/testRoutes.ts';
import { answerRequest } from './http/answerRequest.ts';
import { mediaRoutes } from './media/mediaRoutes.ts';
import { externalSourceRoutes } from './mentions/externalSourceRoutes.ts';
import { fileSourceRoutes } from './mentions/fileSourceRoutes.ts';
import { Portal, type PortalSettings } from './Portal.ts';
import { catalogRoutes } from './services/catalogRoutes.ts';
import { privacyRoutes } from './services/privacyRoutes.ts';
import { shareRoutes } from './services/shareRoutes.ts';
import { uploadRoutes } from './services/uploadRoutes.ts';
import { speechRoutes } from './speech/speechRoutes.ts';
import { storageRoutes } from './storage/storageRoutes.ts';
import { knowledgeRoutes } from './workspace/knowledgeRoutes.ts';
import { solutionRoutes } from './workspace/solutionRoutes.ts';
import { teamRoutes } from './workspace/teamRoutes.ts';

const PORTAL_PATH = /^\/(api|idp|p|secure-share|test)\/|^\/(terms|privacy)$/;

export type PortalHandler = {
  /** Answers the request and returns true, or returns false when the path is not the portal's. */
  handle: (request: IncomingMessage, response: ServerResponse) => boolean;
  control: PortalControl;
  addresses: Portal['addresses'];
  close: () => void;
};

/** The portal without a port of its own, for mounting in another server. */
export function createPortalHandler(settings: PortalSettings = {}): PortalHandler {
  const portal = new Portal(settings);
  const control = createControl(portal);
  const routes = [
    ...signInRoutes,
    ...consentRoutes,
    ...openIdRoutes,
    ...storageRoutes,
    ...chatRoutes,
    ...knowledgeRoutes,
    ...teamRoutes,
    ...solutionRoutes,
    ...catalogRoutes,
    ...mediaRoutes,
    ...speechRoutes,
    ...externalSourceRoutes,
    ...fileSourceRoutes,
    ...privacyRoutes,
    ...shareRoutes,
    ...deletionRoutes,
    ...uploadRoutes,
    ...usageRoutes,
    ...supportRoutes,
    ...testRoutes(control),
  ];

  return {
    handle(request, response) {
      if (!PORTAL_PATH.test(request.url ?? '')) return false;
      void answerRequest(portal, routes, request, response);
      return true;
    },
    control,
    addresses: portal.addresses,
    close: () => portal.close(),
  };
}
