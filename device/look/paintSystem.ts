import type { SKRSContext2D } from '@napi-rs/canvas';
import { isView, type NativeView, type Phone } from '../layout/tree.ts';

// What the system draws, roughly: it shows what lies under its bars and in what room the app is left.

const TITLE_SIZE = { ios: 17, android: 20 };

export function paintStackHeader(canvas: SKRSContext2D, screen: NativeView, height: number, phone: Phone): void {
  if (height === 0) return;
  const header = screen.children.filter(isView).find(({ type }) => type === 'RNSScreenStackHeaderConfig');
  const { backgroundColor = '#ffffff', titleColor = '#000000', title = '', hideBackButton } = header?.props ?? {};
  canvas.fillStyle = backgroundColor;
  canvas.fillRect(0, 0, phone.width, height);
  canvas.fillStyle = titleColor;
  canvas.font = `${TITLE_SIZE[phone.os]}px ${phone.os}600`;
  canvas.letterSpacing = '0px';
  const baseline = phone.insets.top + (height - phone.insets.top) / 2 + 6;
  const centred = (phone.width - canvas.measureText(title).width) / 2;
  canvas.fillText(title, phone.os === 'ios' ? centred : 60, baseline);
  if (!hideBackButton) canvas.fillText('‹', 16, baseline);
}

export function paintStatusBar(canvas: SKRSContext2D, { os, width, height, insets }: Phone): void {
  const hasNotch = insets.top > 40;
  canvas.fillStyle = 'rgba(0,0,0,0.8)';
  canvas.beginPath();
  if (hasNotch) canvas.roundRect(width / 2 - 63, 11, 126, 37, 18.5);
  canvas.fill();
  canvas.fillStyle = 'rgba(128,128,128,0.7)';
  canvas.font = `14px ${os}600`;
  canvas.letterSpacing = '0px';
  if (insets.top > 0) canvas.fillText('9:41', hasNotch ? 40 : 16, hasNotch ? 35 : insets.top - 6);
  canvas.beginPath();
  if (insets.bottom > 0) canvas.roundRect(width / 2 - 67, height - 13, 134, 5, 2.5);
  canvas.fill();
}

export function paintKeyboard(canvas: SKRSContext2D, { width, height, keyboard }: Phone): void {
  canvas.fillStyle = 'rgba(150,155,165,0.93)';
  canvas.fillRect(0, height - keyboard, width, keyboard);
}
