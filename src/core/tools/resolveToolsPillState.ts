import { areToolsOff } from './toolAccess';
import type { ToolAccess } from './types';

export type ToolsPillState = 'off' | 'custom' | 'auto';

export function resolveToolsPillState(toolAccess: ToolAccess): ToolsPillState {
  if (areToolsOff(toolAccess)) return 'off';
  const { extensions } = toolAccess;
  return extensions.alwaysOnPluginIds.length > 0 || extensions.pinnedOffPluginIds?.length ? 'custom' : 'auto';
}
