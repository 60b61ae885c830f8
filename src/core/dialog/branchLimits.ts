export const MAX_USER_BRANCHES = 10;
export const MAX_ASSISTANT_BRANCHES = 10;

export function isUserBranchLimitReached(count: number): boolean {
  return count >= MAX_USER_BRANCHES;
}

export function isAssistantBranchLimitReached(count: number): boolean {
  return count >= MAX_ASSISTANT_BRANCHES;
}
