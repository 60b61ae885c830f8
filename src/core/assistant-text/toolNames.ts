const INTERNAL_ONLY_TOOL_NAMES: ReadonlySet<string> = new Set([
  'get_memory',
  'list_memories',
  'create_memory',
  'update_memory',
  'delete_memory',
  'list_personal_memories',
  'fetch_personal_memory',
  'create_personal_memory',
  'update_personal_memory',
  'delete_personal_memory',
  'generate_image',
  'generate_music',
  'generate_video',
  'request_panel_review',
  'get_panel_feedback',
  'delegate_task',
  'fan_out',
]);

export function isInternalOnlyToolName(name?: string | null): boolean {
  return INTERNAL_ONLY_TOOL_NAMES.has((name ?? '').trim().toLowerCase());
}
