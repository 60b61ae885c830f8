export type WindowColors = { isDark: boolean; background: string; focusRing: string };
