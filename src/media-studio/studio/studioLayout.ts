import type { MediaRunType } from '@/core/media/mediaTypes';
import type { LayoutMode } from '@/ui/layout/layoutRules';

export type StudioPreviewCounts = { runs: number; libraryItems: number };

export const isStudioTwoPane = (mode: LayoutMode) => mode === 'extraWide';

export function resolveStudioPreviewCounts(isTwoPane: boolean, type: MediaRunType): StudioPreviewCounts {
  return isTwoPane ? { runs: 10, libraryItems: type === 'image' ? 18 : 8 } : { runs: 6, libraryItems: 6 };
}
