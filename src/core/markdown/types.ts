export type InlineNode =
  | string
  | { kind: 'code'; text: string }
  | { kind: 'strong' | 'em' | 'strike'; children: InlineNode[] }
  /** Only addresses that may be opened become links. One that is still being written has no `href` yet. */
  | { kind: 'link'; href?: string; children: InlineNode[] };

export type HeadingLevel = 1 | 2 | 3 | 4 | 5 | 6;

export type TableColumn = {
  /** Undefined where the table sets none. Its cells then begin on the side where its text begins. */
  align?: 'left' | 'center' | 'right';
  /** In points. Where the columns' sum exceeds the message's width, the table scrolls sideways. */
  minWidth: number;
  /** The column's share of the room that is left over. */
  weight: number;
};

export type TableRow = InlineNode[][];
export type TableBlock = { kind: 'table'; columns: TableColumn[]; header: TableRow; rows: TableRow[] };

/** `start` is the first number of an ordered list, and null for bullets. `numbers` has what its text says. */
export type ListBlock = { kind: 'list'; start: number | null; numbers: number[]; items: MarkdownBlock[][] };

export type MarkdownBlock =
  /** The text of a list item is tight when no blank lines stand between the items. */
  | { kind: 'paragraph'; isTight: boolean; children: InlineNode[] }
  | { kind: 'heading'; level: HeadingLevel; children: InlineNode[] }
  | { kind: 'code'; text: string }
  | { kind: 'quote'; children: MarkdownBlock[] }
  | { kind: 'rule' }
  | ListBlock
  | TableBlock;
