import { isRecord } from '@/core/values/narrow';
import { DEFAULT_USER_CONTROLS, type UserControls } from './userControls';

function isSameKind(value: unknown, model: unknown): boolean {
  return Array.isArray(model) ? Array.isArray(value) : typeof value === typeof model;
}

function fillGaps(given: unknown, defaults: unknown): unknown {
  if (!isRecord(defaults)) return isSameKind(given, defaults) ? given : defaults;
  if (!isRecord(given)) return defaults;
  const filled = Object.entries(defaults).map(([name, fallback]) => [name, fillGaps(given[name], fallback)] as const);
  return filled.every(([name, value]) => value === given[name]) ? given : { ...given, ...Object.fromEntries(filled) };
}

/** An older portal may lack groups, gates or fields: they read as their defaults. A complete record comes back as is. */
export function completeUserControls(fromServer: unknown): UserControls {
  return fillGaps(fromServer, DEFAULT_USER_CONTROLS) as UserControls;
}
