import type { navigation as english } from '@/i18n/en/navigation';

// The section names that are missing here show in English.
export const navigation: Partial<typeof english> = {
  agentManagement: 'Agentenverwaltung',
  agents: 'Agenten',
  chat: 'Chat',
  secureMediaSuite: 'Sichere Medien-Suite',
  settings: 'Einstellungen',
  solutionHub: 'Solution Hub',
};
