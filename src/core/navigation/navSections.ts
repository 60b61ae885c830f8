export type NativeSectionRoute = 'chat' | 'studio' | 'agents' | 'knowledgebase' | 'team' | 'solutions';

export interface NavSection {
  id: string;
  webSectionId: string;
  /** The section's drawer route; null when the app has no such section. */
  nativeRoute: NativeSectionRoute | null;
  /** All of them must be enabled. */
  flags: readonly string[];
  labelKey: string;
  mobileLabelKey?: string;
  nativeNavVisible?: boolean;
  webNavOnly?: boolean;
}

/** The product's main sections, shared with the web client. */
export const NAV_SECTIONS: readonly NavSection[] = [
  { id: 'chat', webSectionId: 'chat', nativeRoute: 'chat', flags: [], labelKey: 'navigation.chat' },
  {
    id: 'research',
    webSectionId: 'research',
    nativeRoute: null,
    flags: ['research'],
    labelKey: 'navigation.research',
    nativeNavVisible: false,
  },
  {
    id: 'studio',
    webSectionId: 'imagestudio',
    nativeRoute: 'studio',
    flags: ['secureMediaStudio'],
    labelKey: 'navigation.secureMediaSuite',
    mobileLabelKey: 'navigation.studioShort',
  },
  {
    id: 'creator',
    webSectionId: 'creatorstudio',
    nativeRoute: null,
    flags: ['creatorStudio'],
    labelKey: 'navigation.creatorStudio',
    nativeNavVisible: false,
  },
  {
    id: 'agents',
    webSectionId: 'agents',
    nativeRoute: 'agents',
    flags: ['agentManagement'],
    labelKey: 'navigation.agentManagement',
    mobileLabelKey: 'navigation.agents',
  },
  {
    id: 'knowledgebase',
    webSectionId: 'knowledgebase',
    nativeRoute: 'knowledgebase',
    flags: ['knowledgebase'],
    labelKey: 'navigation.knowledgebase',
  },
  {
    id: 'team',
    webSectionId: 'team',
    nativeRoute: 'team',
    flags: ['teamMembers'],
    labelKey: 'navigation.teamMembers',
    mobileLabelKey: 'navigation.teamShort',
  },
  {
    id: 'solutions',
    webSectionId: 'solutionhub',
    nativeRoute: 'solutions',
    flags: ['solutionHub'],
    labelKey: 'navigation.solutionHub',
    mobileLabelKey: 'navigation.solutionsShort',
  },
  {
    id: 'settings',
    webSectionId: 'settings',
    nativeRoute: null,
    flags: [],
    labelKey: 'navigation.settings',
    webNavOnly: true,
  },
];
