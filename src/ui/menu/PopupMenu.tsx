import { useImperativeHandle, useRef, useState, type ComponentRef, type Ref } from 'react';
import { type GestureResponderEvent, type View } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { contextMenuProps } from '@/ui/keyboard/keyboardProps';
import { ModalLayer } from '@/ui/overlay/ModalLayer';
import { Pressable, type PressableProps } from '@/ui/press/Pressable';
import type { PopupMenuItem } from './MenuItemRow';
import { MenuPanel } from './MenuPanel';
import { narrowToPress, type MenuAlign, type Rect } from './placeMenu';

export type { PopupMenuItem };

export type PopupMenuOpener = { open: () => void };

type Props<Id extends string> = Omit<PressableProps, 'onLongPress'> & {
  items: readonly PopupMenuItem<Id>[];
  /** Called when the menu has gone, so it may open a sheet or move the focus. */
  onSelect: (id: Id) => void;
  /** With "longPress" a right click or the menu key opens it too, and a tap goes to `onPress`. */
  trigger?: 'press' | 'longPress';
  /** A caption above the items. */
  title?: string;
  align?: MenuAlign;
  /** For a caller whose own gesture takes the long press: it opens the menu through this. */
  opener?: Ref<PopupMenuOpener>;
};

/**
 * A button that opens a menu beside itself. The children are what the button shows (an icon, a row, a bubble) and
 * must not be pressable themselves; all other props are those of a `Pressable`.
 */
export function PopupMenu<Id extends string>({
  items,
  onSelect,
  trigger = 'press',
  title,
  align = 'start',
  opener,
  ...button
}: Props<Id>) {
  const { t } = useTranslation();
  const anchorView = useRef<ComponentRef<typeof View>>(null);
  const chosen = useRef<Id | null>(null);
  const [anchor, setAnchor] = useState<Rect | null>(null);
  const [visible, setVisible] = useState(false);

  const openAt = (pressY?: number, clickX?: number) => {
    if (items.length === 0 || button.disabled) return;
    anchorView.current?.measureInWindow((x, y, width, height) => {
      const rect = clickX === undefined ? { x, y, width, height } : { x: clickX, y, width: 0, height };
      setAnchor(narrowToPress(rect, pressY));
      setVisible(true);
    });
  };
  const open = () => openAt();
  useImperativeHandle(opener, () => ({ open }));
  const openAtPress = (event: GestureResponderEvent) => openAt(event.nativeEvent?.pageY);
  const close = () => setVisible(false);
  const choose = (id: Id) => {
    chosen.current = id;
    close();
  };
  const finish = () => {
    const id = chosen.current;
    chosen.current = null;
    if (id !== null) onSelect(id);
  };

  const opening =
    trigger === 'press'
      ? { onPress: openAtPress, 'aria-haspopup': 'menu', 'aria-expanded': visible }
      : {
          // The empty handler keeps a long press from counting as a tap.
          onLongPress: opener ? () => {} : open,
          // oxlint-disable-next-line react/refs -- `openAt` is only handed on here, to be called by an event
          ...contextMenuProps((clickX) => openAt(undefined, clickX)),
          accessibilityActions: [{ name: 'longpress', label: t('common.ui.openMenu') }],
          onAccessibilityAction: open,
        };

  return (
    <>
      <Pressable role="button" {...button} {...opening} ref={anchorView} />
      {anchor && (
        <ModalLayer visible={visible} fade={false} onRequestClose={close} onHidden={finish}>
          <MenuPanel
            anchor={anchor}
            align={align}
            items={items}
            title={title}
            accessibilityLabel={button.accessibilityLabel ?? button['aria-label']}
            onChoose={choose}
            onClose={close}
          />
        </ModalLayer>
      )}
    </>
  );
}
