/** The server's errors that a person can't act on as they are worded. */
export function classifyTurnError(error: string): 'contextInconsistent' | 'branchContextRequired' | null {
  if (/inconsistent state|LLM_CONTEXT_CORRUPT/i.test(error)) return 'contextInconsistent';
  if (/BRANCH_CONTEXT_REQUIRED|activePath for nested branched append/i.test(error)) return 'branchContextRequired';
  return null;
}
