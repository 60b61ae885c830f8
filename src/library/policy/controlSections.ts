import { DEFAULT_USER_CONTROLS, type UserControls } from '@/core/policy/userControls';

/** The sections of the user controls that hold nothing but gates. */
export const GATE_SECTIONS = ['connectedServices', 'support', 'account', 'storage', 'preferences'] as const;

/** The names of a section's entries. The defaults hold every one of them. */
export function entryNames<Section extends keyof UserControls>(section: Section) {
  return Object.keys(DEFAULT_USER_CONTROLS[section]) as (keyof UserControls[Section] & string)[];
}
