import { fireEvent, screen, waitFor, within } from '@testing-library/react';
import { useState, type ComponentProps } from 'react';
import { afterEach, describe, expect, test, vi } from 'vitest';
import { resolveToolAccessFromSettings } from '@/core/tools/toolAccess';
import type { ComposerAttachment } from '@/core/uploads/types';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { AttachmentChips } from './AttachmentChips';
import { ChatComposer } from './ChatComposer';

afterEach(() => vi.restoreAllMocks());

const FIVE_LINES = '1\n2\n3\n4\n5';
const EXPAND = { name: 'Expand composer to fullscreen' };

function show(props: Partial<ComponentProps<typeof ChatComposer>> = {}) {
  // Nothing is laid out here: a text is as high as its lines.
  vi.spyOn(HTMLTextAreaElement.prototype, 'scrollHeight', 'get').mockImplementation(function (
    this: HTMLTextAreaElement,
  ) {
    return this.value.split('\n').length * 22;
  });
  const events: string[] = [];
  const note = (event: string) => () => events.push(event);
  function Owner() {
    const [value, setValue] = useState(props.value ?? '');
    return (
      <ChatComposer
        chatView="basic"
        disabled={false}
        isSending={false}
        isStreaming={false}
        onSend={note('send')}
        onStop={note('stop')}
        onSettingsPress={note('settings')}
        onModelPress={note('models')}
        onConversationSettingsPress={note('conversation')}
        {...props}
        value={value}
        onChangeText={setValue}
      />
    );
  }
  renderWithProviders(<Owner />);
  return events;
}

const press = (name: string | RegExp, area: Pick<typeof screen, 'getByRole'> = screen) =>
  fireEvent.click(area.getByRole('button', { name }));
const pressEnter = (init = {}) => fireEvent.keyDown(screen.getByRole('textbox'), { key: 'Enter', ...init });

test.each([
  [{ value: 'Hi' }, ['send', 'send']],
  [{ value: ' \n' }, []],
  [{ value: 'Hi', disabled: true }, []],
  [{ value: 'Hi', isSending: true }, []],
  [{ value: 'Hi', isStreaming: true }, ['stop']],
  [{ disabled: true, isStreaming: true }, ['stop']],
])('with %j the button and Enter give %j', (props, expected) => {
  const events = show(props);
  press(/Send message|Stop generation/);
  pressEnter();
  expect(events).toEqual(expected);
});

test.each([
  [{ isSending: true }, 'true'],
  [{ isSending: true, isStreaming: true }, 'false'],
])('with %j the button is busy: %s', (props, busy) => {
  show(props);
  expect(screen.getByRole('button', { name: /Send message|Stop generation/ }).getAttribute('aria-busy')).toBe(busy);
});

test('Enter is left to the field with Shift, during a composition and on a touch screen', () => {
  const events = show({ value: 'Hi' });
  const leftToField = [{ shiftKey: true }, { isComposing: true }, { keyCode: 229 }].map(pressEnter);
  const onScreen = [
    { code: 'Enter', claimsMouse: false },
    { code: '', claimsMouse: true },
  ].map(({ code, claimsMouse }) => {
    vi.spyOn(globalThis, 'matchMedia').mockImplementation(
      (query) => ({ matches: claimsMouse || query.includes('coarse') }) as MediaQueryList,
    );
    return pressEnter({ code });
  });
  expect([...leftToField, ...onScreen]).toEqual([true, true, true, true, true]);
  expect(events).toEqual([]);
});

test.each([
  ['basic', 'Select model', 'models'],
  ['advanced', 'Open conversation settings', 'conversation'],
] as const)('in the %s view the model pill is "%s"', (chatView, name, event) => {
  const events = show({ chatView, selectedModelName: 'Swift', toolAccess: resolveToolAccessFromSettings(undefined) });
  press(name);
  expect(events).toEqual([event]);
  expect(screen.queryByRole('button', { name: /Tools/ })).toBeNull();
});

test.each([
  [true, [], 'Tools: Auto'],
  [true, ['p'], 'Tools: Custom'],
  [false, ['p'], 'Tools: Off'],
])('tools enabled %s with %j pinned off read "%s"', (globalEnabled, pinnedOffPluginIds, name) => {
  const access = resolveToolAccessFromSettings(undefined);
  const onToolsPress = vi.fn();
  show({
    toolAccess: { ...access, globalEnabled, extensions: { ...access.extensions, pinnedOffPluginIds } },
    onToolsPress,
  });
  press(name);
  expect(onToolsPress).toHaveBeenCalledOnce();
});

describe('the full-screen editor', () => {
  const closed = () => waitFor(() => expect(screen.queryByRole('dialog', { hidden: true })).toBeNull());
  async function open() {
    press(EXPAND.name);
    return within(await screen.findByRole('dialog'));
  }

  test('is offered from the fifth line on, and opened by a swipe of more than 20 points', () => {
    show({ value: '1\n2\n3\n4' });
    expect(screen.queryByRole('button', EXPAND)).toBeNull();
    fireEvent.change(screen.getByRole('textbox'), { target: { value: FIVE_LINES } });

    const opensAfter = (travel: number) => {
      const handle = screen.getByRole('button', EXPAND);
      const at = (type: string, pageY: number) =>
        Object.defineProperty(new MouseEvent(type, { bubbles: true }), 'pageY', { value: pageY });
      fireEvent(handle, at('mousedown', 100));
      fireEvent(handle, at('mouseup', 100 + travel));
      return screen.queryByRole('dialog') !== null;
    };
    expect([40, -20, -21].map(opensAfter)).toEqual([false, false, true]);
  });

  test('takes the focus, and closes after a send', async () => {
    const events = show({ value: FIVE_LINES });
    const editor = await open();
    await waitFor(() => expect(document.activeElement).toBe(editor.getByRole('textbox')));
    press('Send message', editor);
    await closed();
    expect(events).toEqual(['send']);
  });

  test('stays after a stop, and closes when its text is gone', async () => {
    const events = show({ value: FIVE_LINES, isStreaming: true });
    const editor = await open();
    press('Stop generation', editor);
    expect(events).toEqual(['stop']);
    expect(screen.getByRole('dialog').closest('[inert]')).toBeNull();

    fireEvent.change(editor.getByRole('textbox'), { target: { value: '' } });
    await closed();
    expect(screen.queryByRole('button', EXPAND)).toBeNull();
  });
});

test.each<[Partial<ComposerAttachment>, string]>([
  [{}, 'Processing…'],
  [{ phase: 'uploading', progress: 45 }, 'Uploading 45%'],
  [{ phase: 'uploading', progress: -1 }, 'Processing…'],
  [{ status: 'ready' }, 'Ready'],
  [{ status: 'error' }, 'Upload failed'],
  [{ status: 'error', error: 'Too big' }, 'Too big'],
])('the chip of %j reads "%s"', (state, status) => {
  const attachment: ComposerAttachment = {
    id: 'a',
    metadata: { filename: 'a.pdf' },
    status: 'uploading',
    progress: 0,
    ...state,
  };
  const events: string[] = [];
  renderWithProviders(
    <AttachmentChips
      attachments={[attachment]}
      onRetry={(id) => events.push(`retry ${id}`)}
      onRemove={(id) => events.push(`remove ${id}`)}
    />,
  );

  const chip = within(screen.getByRole('group', { name: 'a.pdf' }));
  chip.getByText('a.pdf');
  chip.getByText(status);
  for (const button of screen.getAllByRole('button')) fireEvent.click(button);
  expect(events).toEqual(state.status === 'error' ? ['retry a', 'remove a'] : ['remove a']);
});
