// The section's routes load this file, and with it all of these screens as one script.
export { AgentDetailRoute } from './AgentDetailRoute';
export { AgentsScreen } from './AgentsScreen';
export { KnowledgebaseDetailRoute } from './KnowledgebaseDetailRoute';
export { KnowledgebaseScreen } from './KnowledgebaseScreen';
export { SolutionDetailRoute } from './SolutionDetailRoute';
export { SolutionHubScreen } from './SolutionHubScreen';
export { TeamMemberDetailRoute } from './TeamMemberDetailRoute';
export { TeamScreen } from './TeamScreen';
