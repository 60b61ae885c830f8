import { expect } from '@jest/globals';
import { act } from '@testing-library/react-native';
import { type Href, router } from 'expo-router';
import { queryClient } from '@/api/queryClient';
import { DEMO_COLLECTIONS, demoItemId } from '../../portal/media/seedMedia.ts';
import { DEMO_CHATS } from '../../portal/seed/ids.ts';
import { DEMO_AGENTS } from '../../portal/seed/seedAgents.ts';
import { DEMO_NOTES } from '../../portal/seed/seedNotes.ts';
import { routeFiles, settle, until } from './phone';

/** An id of the demo account for each route that takes one. A new route without one fails the journey. */
const DEMO_IDS: Record<string, string> = {
  '/conversations/[id]': DEMO_CHATS.tools,
  '/agents/[id]': DEMO_AGENTS.news,
  '/team/[id]': DEMO_AGENTS.member,
  '/knowledgebase/[id]': DEMO_NOTES.personal,
  '/solutions/[id]': 'meeting-notes',
  '/media/[id]': `${demoItemId('music', 1)}?type=music`,
  '/media/collection/[id]': `${DEMO_COLLECTIONS.landscapes}?kind=gallery`,
};

const routes: string[] = routeFiles
  .keys()
  .filter((file: string) => !/\/(_layout|\+|\(auth\))/.test(file))
  .map((file: string) => file.replace(/^\.|(index)?\.tsx$/g, ''));

export async function visitRoutes(look: (route: string) => void | Promise<void>): Promise<void> {
  for (const route of routes) {
    const address = route.replace('[id]', DEMO_IDS[route] ?? '[id]');
    expect(address).not.toContain('[');
    await act(() => router.push(address as Href));
    await until(() => expect(queryClient.isFetching()).toBe(0));
    await settle();
    await look(route);
    if (router.canDismiss()) await act(() => router.dismissAll());
  }
}
