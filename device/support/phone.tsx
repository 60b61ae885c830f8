import { act, fireEvent, render, screen, userEvent } from '@testing-library/react-native';
import { ExpoRoot } from 'expo-router';
import requireContext from 'expo-router/build/testing-library/require-context-ponyfill';
import { DeviceEventEmitter, Dimensions, StyleSheet } from 'react-native';

const WINDOW = { width: 390, height: 844, scale: 3, fontScale: 1 };
const TICK_MS = 50;
const WAIT_MS = 20_000;
const SETTLE_TICKS = 20;

export const routeFiles = requireContext(`${process.cwd()}/src/routes`);

/** Mounts the router by hand: its own testing library mocks the animations away and fakes the timers. */
export async function startApp(): Promise<void> {
  Dimensions.set({ window: WINDOW, screen: WINDOW });
  process.env.EXPO_ROUTER_IMPORT_MODE = 'sync';
  await render(<ExpoRoot context={routeFiles} location="/" />);
}

const sized = new WeakSet();

/** Lets time pass, then reports a size to every new view, since lists and sheets wait for one. */
async function tick(): Promise<void> {
  await act(() => new Promise<void>((done) => setTimeout(done, TICK_MS)));
  await act(() => {
    for (const view of screen.container.queryAll((candidate) => !sized.has(candidate))) {
      sized.add(view);
      const { flex, top, bottom } = StyleSheet.flatten(view.props.style) ?? {};
      const isScrollView = view.type === 'RCTScrollView';
      const fills = isScrollView || flex === 1 || (top !== undefined && bottom === 0);
      const layout = { x: 0, y: 0, width: WINDOW.width, height: fills ? 800 : 100 };
      view.props.onLayout?.({ persist() {}, nativeEvent: { layout } });
      if (isScrollView) view.props.onContentSizeChange?.(WINDOW.width, 300);
    }
  });
}

/** Returns a sheet or a newly opened screen time to arrive: the end of an animation doesn't reach the tree. */
export async function settle(ticks = SETTLE_TICKS): Promise<void> {
  for (let count = 0; count < ticks; count++) await tick();
}

const textsOnScreen = () =>
  screen.container
    .queryAll((view) => view.type === 'Text')
    .flatMap((view) => view.children.filter((child) => typeof child === 'string'))
    .join(' | ');

/** Repeats `check` until it no longer throws. */
export async function until<T>(check: () => T): Promise<T> {
  for (const end = Date.now() + WAIT_MS; ; await tick()) {
    try {
      return check();
    } catch (error) {
      if (Date.now() > end) throw new Error(`${String(error)}\nOn screen: ${textsOnScreen()}`, { cause: error });
    }
  }
}

/** The open drawer and its menus count as hidden, because animated props don't reach the tree. */
type Query = { role?: string; hidden?: boolean };

export function find(name: string | RegExp, { role = 'button', hidden = false }: Query = {}) {
  return until(() => {
    const found = screen.queryAllByRole(role, { name, includeHiddenElements: hidden }).at(-1);
    if (!found) throw new Error(`No ${role} is named ${name}`);
    return found;
  });
}

export async function tap(name: string | RegExp, query?: Query): Promise<void> {
  await userEvent.press(await find(name, query));
}

export const shows = (text: string | RegExp) => screen.queryAllByText(text, { includeHiddenElements: true }).length > 0;

export function see(text: string | RegExp): Promise<void> {
  return until(() => {
    if (!shows(text)) throw new Error(`The screen doesn't show ${text}`);
  });
}

export async function fill(label: string | RegExp, text: string): Promise<void> {
  const field = await until(() => screen.getAllByLabelText(label).find((view) => view.type === 'TextInput'));
  if (!field) throw new Error(`No text field is named ${label}`);
  await fireEvent.changeText(field, text);
}

export const countSheets = () => screen.container.queryAll((view) => view.props.role === 'dialog').length;

export const pressAndroidBack = () => act(() => DeviceEventEmitter.emit('hardwareBackPress'));

export const setAppState = (state: 'active' | 'background') =>
  act(() => DeviceEventEmitter.emit('appStateDidChange', { app_state: state }));
