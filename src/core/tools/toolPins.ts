export type ToolDomain = 'knowledge' | 'create' | 'workspace' | 'connectors' | 'remote-execution';

export const TOOL_DOMAIN_ORDER: readonly ToolDomain[] = [
  'knowledge',
  'create',
  'workspace',
  'connectors',
  'remote-execution',
];

export function domainForRagCategory(category?: string | null): ToolDomain {
  if (category === 'core' || category === 'data') return 'knowledge';
  return category === 'communication' ? 'workspace' : 'create';
}

/** "auto": used when the conversation has the plugin or detection proposes it. */
export type PinState = 'auto' | 'on' | 'off';

export function nextPinState(state: PinState): PinState {
  if (state === 'auto') return 'on';
  return state === 'on' ? 'off' : 'auto';
}

export function resolvePinState(
  pluginId: string,
  alwaysOnIds: readonly string[],
  pinnedOffIds: readonly string[],
): PinState {
  if (pinnedOffIds.includes(pluginId)) return 'off';
  return alwaysOnIds.includes(pluginId) ? 'on' : 'auto';
}

export function applyPinChange(
  pluginId: string,
  state: PinState,
  alwaysOnIds: readonly string[],
  pinnedOffIds: readonly string[],
): { alwaysOnIds: string[]; pinnedOffIds: string[] } {
  const update = (ids: readonly string[], belongs: boolean) => [
    ...ids.filter((id) => id !== pluginId),
    ...(belongs ? [pluginId] : []),
  ];
  return { alwaysOnIds: update(alwaysOnIds, state === 'on'), pinnedOffIds: update(pinnedOffIds, state === 'off') };
}
