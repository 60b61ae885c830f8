import { createEvent, fireEvent, render, screen } from '@testing-library/react';
import { TextInput } from 'react-native';
import { expect, test } from 'vitest';
import { Pressable } from './Pressable';

let start = 0;
const pressed: string[] = [];

const CONTROLS = [
  { 'aria-label': 'Delete', role: 'button' },
  { 'aria-label': 'Really delete', role: 'button' },
  { 'aria-label': 'Switch', role: 'button', repeats: true },
  { 'aria-label': 'Step', role: 'button', repeats: true },
  { 'aria-label': 'Back', role: 'button', repeats: 'back' },
  { 'aria-label': 'Choice', role: 'menuitem' },
] as const;

type KeyEvent = [control: string, key: string, at: number, type?: 'down' | 'up' | 'repeat'];

/** Acts as a browser does with keys that nothing on the page has taken. Without a type the key goes down and up. */
function press([control, key, at, type]: KeyEvent): void {
  const element = screen.getByLabelText(control);
  const send = (name: 'keyDown' | 'keyUp', time: number) => {
    const event = createEvent[name](element, { key, repeat: type === 'repeat' });
    Object.defineProperty(event, 'timeStamp', { value: start + time });
    return fireEvent(element, event);
  };
  if (type !== 'up') {
    const isLeft = send('keyDown', at);
    if (isLeft && key === 'Enter' && element.tagName === 'BUTTON') fireEvent.click(element);
    if (isLeft && element.tagName === 'INPUT') pressed.push(`${control} ${key}`);
  }
  if (type === 'up' || !type) send('keyUp', at);
}

test.each<[string, KeyEvent[], string[]]>([
  [
    'a held key, wherever the focus goes',
    [
      ['Delete', 'Enter', 0, 'down'],
      ['Delete', 'Enter', 500, 'repeat'],
      ['Really delete', 'Enter', 530, 'repeat'],
    ],
    ['Delete'],
  ],
  [
    'a held key on a switch',
    [
      ['Switch', 'Enter', 0, 'down'],
      ['Switch', 'Enter', 500, 'repeat'],
    ],
    ['Switch'],
  ],
  [
    'a shaking hand',
    [
      ['Delete', 'Enter', 0],
      ['Really delete', 'Enter', 80],
      ['Really delete', 'Enter', 300],
    ],
    ['Delete'],
  ],
  [
    'a shaking hand that lets go of a held key',
    [
      ['Delete', 'Enter', 0, 'down'],
      ['Delete', 'Enter', 600, 'up'],
      ['Really delete', 'Enter', 680],
    ],
    ['Delete'],
  ],
  [
    'a second press',
    [
      ['Delete', 'Enter', 0],
      ['Really delete', 'Enter', 250],
    ],
    ['Delete', 'Really delete'],
  ],
  [
    'another key in between',
    [
      ['Delete', 'Enter', 0],
      ['Delete', 'Tab', 40],
      ['Really delete', 'Enter', 80],
    ],
    ['Delete', 'Really delete'],
  ],
  [
    'quick presses of steps',
    [
      ['Switch', 'Enter', 0],
      ['Step', 'Enter', 80],
      ['Back', 'Enter', 160],
    ],
    ['Switch', 'Step'],
  ],
  [
    'a choice, by Space when it is let go',
    [
      ['Choice', ' ', 0, 'down'],
      ['Choice', ' ', 500, 'repeat'],
      ['Choice', ' ', 600, 'up'],
      ['Choice', ' ', 680],
    ],
    ['Choice'],
  ],
  [
    'a choice that got the focus meanwhile',
    [
      ['Delete', 'Escape', 0, 'down'],
      ['Choice', ' ', 50, 'up'],
    ],
    [],
  ],
  [
    'a choice by Enter',
    [
      ['Choice', 'Enter', 0, 'down'],
      ['Choice', 'Enter', 90, 'up'],
    ],
    ['Choice'],
  ],
  [
    'a field, which keeps its text and is sent once',
    [
      ['Field', ' ', 0, 'down'],
      ['Field', ' ', 500, 'repeat'],
      ['Field', 'Enter', 600],
      ['Field', 'Enter', 680],
    ],
    ['Field  ', 'Field  ', 'Field Enter'],
  ],
])('what counts of %s', (_name, events, expected) => {
  start += 10_000;
  pressed.length = 0;
  render(
    <>
      {CONTROLS.map((props) => (
        <Pressable key={props['aria-label']} {...props} onPress={() => pressed.push(props['aria-label'])} />
      ))}
      <TextInput aria-label="Field" />
    </>,
  );
  for (const event of events) press(event);
  expect(pressed).toEqual(expected);
});
