export function generateMentionId(): string {
  return `mention_${Date.now()}_${Math.random().toString(36).slice(2, 9)}`;
}
