import { afterAll } from '@jest/globals';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { ExpoRoot } from 'expo-router';
import requireContext from 'expo-router/build/testing-library/require-context-ponyfill';
import { DeviceEventEmitter, Dimensions } from 'react-native';
import { runSessionEndCleanups } from '@/api/session/sessionCleanup';
import { arrange, describePlaces } from '../layout/arrange';
import { phone } from './host';
import '../layout/nativeMethods';

const TICK_MS = 25;
const WAIT_MS = 20_000;
const QUIET_TICKS = 4;
const MAX_TICKS = 200;
const TICKS_BEFORE_TAP = 4;

export const routeFiles = requireContext(`${process.cwd()}/src/routes`);

/** Mounts the router by hand: its own testing library mocks the animations away and fakes the timers. */
export async function startApp(): Promise<void> {
  Dimensions.set({ window: { ...phone }, screen: { ...phone } });
  process.env.EXPO_ROUTER_IMPORT_MODE = 'sync';
  await render(<ExpoRoot context={routeFiles} location="/" />);
}

// The screens go after each test. What outlives them, such as the reads some seconds after an answer, ends here.
afterAll(runSessionEndCleanups);

/** Lets time pass, then gives every view its place. */
async function tick(): Promise<void> {
  // Inside `act` React would render only at its end, and not when something happens.
  globalThis.IS_REACT_ACT_ENVIRONMENT = false;
  await new Promise<void>((done) => setTimeout(done, TICK_MS));
  globalThis.IS_REACT_ACT_ENVIRONMENT = true;
  await arrange();
}

/** Waits until everything on the screen stands still. */
export async function settle(): Promise<void> {
  let places = describePlaces();
  for (let quiet = 0, count = 0; quiet < QUIET_TICKS && count < MAX_TICKS; count++) {
    await tick();
    const now = describePlaces();
    quiet = now === places ? quiet + 1 : 0;
    places = now;
  }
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

/**
 * This presses without a pause: on a busy machine, `userEvent.press` holds the finger for so long that it turns into a
 * long press. It first waits a little, because the navigator of a control that has just appeared isn't listening yet.
 */
export async function tap(name: string | RegExp, query?: Query): Promise<void> {
  await find(name, query);
  for (let count = 0; count < TICKS_BEFORE_TAP; count++) await tick();
  await fireEvent.press(await find(name, query));
}

export const shows = (text: string | RegExp) => screen.queryAllByText(text, { includeHiddenElements: true }).length > 0;

export function see(text: string | RegExp): Promise<void> {
  return until(() => {
    if (!shows(text)) throw new Error(`The screen doesn't show ${text}`);
  });
}

export function findField(label: string | RegExp) {
  return until(() => {
    const field = screen.getAllByLabelText(label).findLast((view) => view.type === 'TextInput');
    if (!field) throw new Error(`No text field is named ${label}`);
    return field;
  });
}

export async function fill(label: string | RegExp, text: string): Promise<void> {
  await fireEvent.changeText(await findField(label), text);
}

export const countSheets = () => screen.container.queryAll((view) => view.props.role === 'dialog').length;

/** Closes every menu, dialog and sheet. */
export async function closeLayers(): Promise<void> {
  for (;;) {
    const close = screen.container
      .queryAll(({ type, props }) => type === 'Modal' || (props.role === 'dialog' && props.onAccessibilityEscape))
      .map(({ props }) => props.onRequestClose ?? props.onAccessibilityEscape)
      .at(-1);
    if (!close) return;
    await act(() => close());
    await settle();
  }
}

export const pressAndroidBack = () => act(() => DeviceEventEmitter.emit('hardwareBackPress'));

export const setAppState = (state: 'active' | 'background') =>
  act(() => DeviceEventEmitter.emit('appStateDidChange', { app_state: state }));
