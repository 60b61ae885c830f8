/** Recognises server errors whose own wording doesn't help the user. */
export function classifyTurnError(error: string): 'contextInconsistent' | 'branchContextRequired' | null {
  if (/inconsistent state|LLM_CONTEXT_CORRUPT/i.test(error)) return 'contextInconsistent';
  if (/BRANCH_CONTEXT_REQUIRED|activePath for nested branched append/i.test(error)) return 'branchContextRequired';
  return null;
}
