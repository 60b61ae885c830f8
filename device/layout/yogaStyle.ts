import {
  Align,
  BoxSizing,
  Display,
  Edge,
  FlexDirection,
  Gutter,
  Justify,
  type Node,
  Overflow,
  PositionType,
  Wrap,
} from 'yoga-layout';
import type { NativeView } from './tree.ts';

type Setter = (node: Node, value: never) => void;

const EDGES = {
  '': Edge.All,
  Left: Edge.Left,
  Top: Edge.Top,
  Right: Edge.Right,
  Bottom: Edge.Bottom,
  Start: Edge.Start,
  End: Edge.End,
  Horizontal: Edge.Horizontal,
  Vertical: Edge.Vertical,
};

/** Hands on the member of an enum that a style names: `space-between` is `SpaceBetween`. */
function choice<Member>(members: Record<string, Member | string>, set: (node: Node, value: Member) => void): Setter {
  const byName = new Map(Object.entries(members).map(([name, member]) => [name.toLowerCase(), member as Member]));
  return (node, name: string) => {
    const member = byName.get(name.replaceAll('-', ''));
    if (member !== undefined) set(node, member);
  };
}

const setters: Record<string, Setter> = {
  flex: (node, value) => node.setFlex(value),
  flexGrow: (node, value) => node.setFlexGrow(value),
  flexShrink: (node, value) => node.setFlexShrink(value),
  flexBasis: (node, value) => node.setFlexBasis(value),
  aspectRatio: (node, value) => node.setAspectRatio(value),
  width: (node, value) => node.setWidth(value),
  height: (node, value) => node.setHeight(value),
  minWidth: (node, value) => node.setMinWidth(value),
  minHeight: (node, value) => node.setMinHeight(value),
  maxWidth: (node, value) => node.setMaxWidth(value),
  maxHeight: (node, value) => node.setMaxHeight(value),
  gap: (node, value) => node.setGap(Gutter.All, value),
  rowGap: (node, value) => node.setGap(Gutter.Row, value),
  columnGap: (node, value) => node.setGap(Gutter.Column, value),
  inset: (node, value) => node.setPosition(Edge.All, value),
  alignItems: choice(Align, (node, value: Align) => node.setAlignItems(value)),
  alignSelf: choice(Align, (node, value: Align) => node.setAlignSelf(value)),
  alignContent: choice(Align, (node, value: Align) => node.setAlignContent(value)),
  justifyContent: choice(Justify, (node, value: Justify) => node.setJustifyContent(value)),
  flexDirection: choice(FlexDirection, (node, value: FlexDirection) => node.setFlexDirection(value)),
  flexWrap: choice(Wrap, (node, value: Wrap) => node.setFlexWrap(value)),
  display: choice(Display, (node, value: Display) => node.setDisplay(value)),
  overflow: choice(Overflow, (node, value: Overflow) => node.setOverflow(value)),
  boxSizing: choice(BoxSizing, (node, value: BoxSizing) => node.setBoxSizing(value)),
  position: choice(PositionType, (node, value: PositionType) => node.setPositionType(value)),
};

for (const [name, edge] of Object.entries(EDGES)) {
  setters[`margin${name}`] = (node, value) => node.setMargin(edge, value);
  setters[`padding${name}`] = (node, value) => node.setPadding(edge, value);
  setters[`border${name}Width`] = (node, value) => node.setBorder(edge, value);
  if (name) setters[name.toLowerCase()] = (node, value) => node.setPosition(edge, value);
}

export function applyStyle(node: Node, style: NativeView['style']): void {
  for (const [name, value] of Object.entries(style)) {
    if (typeof value === 'number' || typeof value === 'string') setters[name]?.(node, value as never);
  }
}
