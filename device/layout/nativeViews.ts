import { isView, type NativeView, type Phone, type Size } from './tree.ts';

// What native views bring along without a style of the app.

type Style = NativeView['style'];

const SWITCH = { ios: { width: 51, height: 31 }, android: { width: 52, height: 32 } };
const SPINNER: Record<string, number> = { small: 20, large: 36 };
const STACK_HEADER = { ios: 44, android: 56 };
const ANDROID_FIELD = { start: 4, end: 4, top: 10, bottom: 11 };

/** The size of a view that measures itself. */
export function ownSize({ type, props }: NativeView, phone: Phone): Size | undefined {
  if (type.endsWith('Switch')) return SWITCH[phone.os];
  if (type !== 'ActivityIndicator') return undefined;
  const size = SPINNER[props.size ?? 'small'] ?? Number(props.size);
  return { width: size, height: size };
}

/** The height of the header that the system draws above a screen of a stack, and that takes its room. */
export function stackHeaderHeight(screen: NativeView, phone: Phone): number {
  const header = screen.children.filter(isView).find(({ type }) => type === 'RNSScreenStackHeaderConfig');
  return header && !header.props.hidden ? phone.insets.top + STACK_HEADER[phone.os] : 0;
}

/** An Android field has a padding of its own on each side for which the app's style has none. */
function androidField(style: Style): Style {
  const { padding, paddingHorizontal: sides = padding, paddingVertical: ends = padding } = style;
  return {
    ...style,
    paddingStart: style.paddingStart ?? style.paddingLeft ?? sides ?? ANDROID_FIELD.start,
    paddingEnd: style.paddingEnd ?? style.paddingRight ?? sides ?? ANDROID_FIELD.end,
    paddingTop: style.paddingTop ?? ends ?? ANDROID_FIELD.top,
    paddingBottom: style.paddingBottom ?? ends ?? ANDROID_FIELD.bottom,
  };
}

export function nativeStyle(view: NativeView, phone: Phone): Style {
  const { type, props, style } = view;
  switch (type) {
    case 'RCTScrollView':
      return {
        flexGrow: 1,
        flexShrink: 1,
        flexDirection: props.horizontal ? 'row' : 'column',
        ...style,
        overflow: 'scroll',
      };
    case 'TextInput':
      return phone.os === 'android' ? androidField(style) : style;
    case 'KeyboardProvider':
      return { flex: 1 };
    case 'RNSScreenStackHeaderConfig':
      return { position: 'absolute' };
    case 'RNSScreen':
      if (props.activityState === 0) return { display: 'none' };
      return { ...style, paddingTop: stackHeaderHeight(view, phone) };
    default:
      return style;
  }
}
