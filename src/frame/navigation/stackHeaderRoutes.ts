/** The pushed screens under the stack's header, which names their kind. Back leads to `section` after a reload. */
export const ROUTES_UNDER_STACK_HEADER = [
  { name: 'agents/[id]', section: '/agents', titleKey: 'common.mobileAuth.stack.agent' },
  { name: 'conversations/[id]', section: '/chat', titleKey: 'common.mobileAuth.stack.conversation' },
  { name: 'knowledgebase/[id]', section: '/knowledgebase', titleKey: 'common.mobileAuth.stack.knowledgebase' },
  { name: 'settings/support', section: '/settings', titleKey: 'common.mobileAuth.stack.support' },
  { name: 'settings/mcp-servers', section: '/settings', titleKey: 'common.mobileSettings.rows.mcpServers' },
  { name: 'solutions/[id]', section: '/solutions', titleKey: 'common.mobileAuth.stack.solution' },
  { name: 'team/[id]', section: '/team', titleKey: 'common.mobileAuth.stack.teamMember' },
] as const;
