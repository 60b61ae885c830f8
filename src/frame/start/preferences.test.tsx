import { act, renderHook, waitFor } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { queryClient } from '@/api/queryClient';
import type { SettingsDocument } from '@/core/settings/types';
import { i18n } from '@/i18n/i18n';
import { getStoredAppLanguage } from '@/i18n/storedAppLanguage';
import { deviceKeys } from '@/platform/keyValueStore/deviceKeys';
import { keyValueStore } from '@/platform/keyValueStore/keyValueStore';
import { fakeLocale } from '@/platform/locale/locale.fake';
import { appearanceChoice } from '@/state/preferences/appearanceChoice';
import { getStoredAppearanceMode } from '@/state/preferences/storedAppearanceMode';
import { useAppearanceSync } from '@/state/preferences/useAppearanceSync';
import { useLanguageSync } from '@/state/preferences/useLanguageSync';
import { AppThemeProvider } from '@/theme/AppThemeProvider';
import { AppearanceBootstrap } from './AppearanceBootstrap';
import { AppQueryProvider } from './AppQueryProvider';
import { I18nBootstrap } from './I18nBootstrap';

vi.mock('@/auth/useAuth', () => ({ useAuth: () => ({ isAuthenticated: true }) }));

/** The portal's settings endpoint. A read takes its copy at once; `held` delays the answers. */
let portal: { settings: SettingsDocument; held?: Promise<void>; refusesSaves?: boolean };

function holdAnswers(): () => Promise<void> {
  let release = () => {};
  portal.held = new Promise((resolve) => (release = resolve));
  return async () => {
    portal.held = undefined;
    release();
    await settle();
  };
}

const settle = () => act(() => new Promise<void>((resolve) => setTimeout(resolve, 30)));

beforeEach(async () => {
  portal = { settings: { darkMode: 'dark', preferredLanguage: 'en' } };
  queryClient.clear();
  appearanceChoice.isSettled = false;
  await i18n.changeLanguage('en');
  vi.stubGlobal('fetch', async (_url: string, { method, body }: { method?: string; body: string }) => {
    if (method === 'POST' && portal.refusesSaves) return Response.json({ error: 'Storage is full' }, { status: 500 });
    if (method === 'POST') portal.settings = JSON.parse(body) as SettingsDocument;
    const answer = Response.json(portal.settings);
    await portal.held;
    return answer;
  });
});

afterEach(() => vi.unstubAllGlobals());

function App({ children }: { children: ReactNode }) {
  return (
    <AppThemeProvider>
      <AppQueryProvider>
        <AppearanceBootstrap />
        {children}
      </AppQueryProvider>
    </AppThemeProvider>
  );
}

async function open<Result>(hook: () => Result) {
  const screen = renderHook(hook, { wrapper: App });
  await settle();
  return screen;
}

describe('the appearance', () => {
  it("is the device's until the account's arrives, which is then stored", async () => {
    await keyValueStore.set(deviceKeys.appearanceMode, 'light');
    const release = holdAnswers();
    const { result } = await open(useAppearanceSync);
    expect(result.current.mode).toBe('light');
    await release();
    expect([result.current.mode, await getStoredAppearanceMode()]).toEqual(['dark', 'dark']);
  });

  it('stays the chosen one in a tree that is built anew, even if its save failed', async () => {
    portal.refusesSaves = true;
    const first = await open(useAppearanceSync);
    act(() => first.result.current.setAppearance('light'));
    await settle();
    first.unmount();
    expect((await open(useAppearanceSync)).result.current.mode).toBe('light');
  });

  it("keeps the account's mode when the device's arrives later", async () => {
    let answer = (_mode: string) => {};
    vi.spyOn(keyValueStore, 'get').mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
    const { result } = await open(useAppearanceSync);
    answer('light');
    await settle();
    expect(result.current.mode).toBe('dark');
  });
});

describe('a choice', () => {
  const useBoth = () => ({ ...useAppearanceSync(), ...useLanguageSync() });

  it('outlives a read that was under way, and two that overlap both reach the account', async () => {
    const release = holdAnswers();
    const { result } = await open(useBoth);
    act(() => {
      result.current.setAppearance('light');
      result.current.setLanguage('de');
    });
    await settle();
    await release();
    await waitFor(() => expect(portal.settings).toMatchObject({ darkMode: 'light', preferredLanguage: 'de' }));
    expect(result.current).toMatchObject({ mode: 'light', currentLanguage: 'de' });
  });

  it('is not undone by a screen that opens while it is being saved', async () => {
    const first = await open(useLanguageSync);
    const release = holdAnswers();
    act(() => first.result.current.setLanguage('de'));
    await settle();
    first.unmount();
    await open(useLanguageSync);
    expect(i18n.language).toBe('de');
    await release();
    expect([i18n.language, await getStoredAppLanguage()]).toEqual(['de', 'de']);
  });

  it("stays after a failed save; the account's language comes back with the next screen", async () => {
    portal.refusesSaves = true;
    const { result } = await open(useLanguageSync);
    act(() => result.current.setLanguage('de'));
    await waitFor(() => expect(result.current.saveError).toBe('Storage is full'));
    expect([i18n.language, await getStoredAppLanguage()]).toEqual(['de', 'de']);
    await open(useLanguageSync);
    expect([i18n.language, await getStoredAppLanguage()]).toEqual(['en', 'en']);
  });
});

describe('the language at the start', () => {
  it.each([
    [null, 'de'],
    ['fr', 'de'],
    ['en', 'en'],
  ])('on an Austrian device that has stored %j is %s', async (stored, expected) => {
    fakeLocale.languageTag = 'de-AT';
    if (stored) await keyValueStore.set(deviceKeys.appLanguage, stored);
    renderHook(() => null, { wrapper: I18nBootstrap });
    await settle();
    expect([i18n.language, document.documentElement.lang]).toEqual([expected, expected]);
    expect(await getStoredAppLanguage()).toBe(stored);
  });
});
