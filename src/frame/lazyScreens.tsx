import { Suspense, use, type ComponentType } from 'react';
import { Spinner } from '@/ui/feedback/Spinner';

/**
 * The screens of a section that a browser fetches as one script when the first of them is opened. Frame, sign-in and
 * chat are in the first script. A failed fetch reaches the screen's error boundary.
 */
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

export const settingsScreen = lazySection(() => import('@/settings/screens'));
export const workspaceScreen = lazySection(() => import('@/workspace/screens'));
export const studioScreen = lazySection(() => import('@/media-studio/screens'));
