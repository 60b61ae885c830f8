export type CheckResult = { valid: boolean; issues: string[] };

/** The caller's warning log. */
export type WarningLog = (message: string, details: Record<string, unknown>) => void;
