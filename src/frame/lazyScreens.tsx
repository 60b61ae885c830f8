import { Suspense, use, type ComponentType } from 'react';
import { Spinner } from '@/ui/feedback/Spinner';
import { loadChatLists, loadSettings, loadStudio, loadWorkspace } from './sections';

/** The screens of a section whose code may still have to be loaded. A failure reaches the screen's error boundary. */
function lazySection<Name extends string>(load: () => Promise<Record<Name, ComponentType>>) {
  let screens: ReturnType<typeof load> | undefined;
  // `use` needs the same real promise each time, and then returns at once for every later screen of the section.
  const loadOnce = () => (screens ??= Promise.resolve().then(load));

  function LoadedScreen({ name }: { name: Name }) {
    const Screen: ComponentType = use(loadOnce())[name];
    return <Screen />;
  }

  return (name: Name) =>
    function LazyScreen() {
      return (
        <Suspense fallback={<Spinner fill size="large" />}>
          <LoadedScreen name={name} />
        </Suspense>
      );
    };
}

export const chatListScreen = lazySection(loadChatLists);
export const settingsScreen = lazySection(loadSettings);
export const studioScreen = lazySection(loadStudio);
export const workspaceScreen = lazySection(loadWorkspace);
