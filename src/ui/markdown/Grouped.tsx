import { memo, type ReactNode } from 'react';
import { Box } from './elements';
import type { BoxProps } from './elementTypes';

type Props<Item> = {
  items: readonly Item[];
  size: number;
  /** Must return a keyed element and keep its identity: another function renders every group again. */
  renderItem: (item: Item, index: number) => ReactNode;
  tag?: BoxProps['tag'];
};

/** Render, layout and paint skip a finished group as a whole, where they would visit every item of a flat run. */
export function Grouped<Item>({ items, size, renderItem, tag }: Props<Item>) {
  return Array.from({ length: Math.ceil(items.length / size) }, (_, group) => (
    <Group
      key={group}
      items={items.slice(group * size, (group + 1) * size)}
      firstIndex={group * size}
      renderItem={renderItem}
      tag={tag}
    />
  ));
}

type GroupProps<Item> = Omit<Props<Item>, 'size'> & { firstIndex: number };

function GroupView<Item>({ items, firstIndex, renderItem, tag }: GroupProps<Item>) {
  return <Box tag={tag}>{items.map((item, index) => renderItem(item, firstIndex + index))}</Box>;
}

const Group = memo(
  GroupView,
  (before, now) =>
    before.renderItem === now.renderItem &&
    before.items.length === now.items.length &&
    before.items.every((item, index) => item === now.items[index]),
) as typeof GroupView;
