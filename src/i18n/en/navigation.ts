export const navigation = {
  agentManagement: 'Agent Management',
  agents: 'Agents',
  chat: 'Chat',
  knowledgebase: 'Knowledgebase',
  research: 'Research',
  secureMediaSuite: 'Secure Media Suite',
  settings: 'Settings',
  solutionHub: 'Solution Hub',
  solutionsShort: 'Solutions',
  studioShort: 'Studio',
  teamMembers: 'Team Members',
  teamShort: 'Team',
};
