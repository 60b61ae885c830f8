/** A stretch of the window from `y` downwards, in points. */
export type Span = { y: number; height: number };

/** A "section" can be highlighted but takes no drop. */
export type DropTargetKind = { type: 'folder' | 'unfoldered' | 'section'; folderId?: string };

export type DropTarget = DropTargetKind & Span;

export const UNFOLDERED_TARGET_ID = 'unfoldered-chats';

export const folderTargetId = (folderId: string) => `folder-${folderId}`;

const covers = (span: Span, y: number) => span.y <= y && y <= span.y + span.height;

/** The first target at `y`, edges included. Rows that have scrolled out of the list's `frame` stay mounted but don't count. */
export function findDropTargetId(targets: ReadonlyMap<string, DropTarget>, frame: Span, y: number): string | null {
  if (!covers(frame, y)) return null;
  return Array.from(targets).find(([, target]) => covers(target, y))?.[0] ?? null;
}

/** Where a drop on the target puts the chat; undefined when it moves nothing. */
export function resolveDrop(target: DropTargetKind | undefined): { folderId: string | null } | undefined {
  if (target?.type === 'unfoldered') return { folderId: null };
  return target?.type === 'folder' && target.folderId ? { folderId: target.folderId } : undefined;
}
