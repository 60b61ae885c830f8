/** These screens are English in every language. */
export const workspace = {
  agents: {
    title: 'Agents',
    count: '{{count}} reusable agents available',
    empty: 'No agents found. Create agents in Quorvel or add the native editor next.',
    untitled: 'Untitled Agent',
    filed: '{{count}} plugins · Filed',
    unfiled: '{{count}} plugins · Unfiled',
  },
  agent: {
    fallbackTitle: 'Agent',
    subtitle: 'Run, inspect, and continue agent work.',
    runTitle: 'Run Agent',
    runBody: "Start a chat with this agent's prompt and any configured files or web references.",
    openInChat: 'Open in Chat',
    configurationTitle: 'Configuration',
    configurationBody:
      'Model, plugins, chaining, web API settings, schedules, folders, and sharing are represented through the same storage contract used by Quorvel.',
  },
  team: {
    title: 'Team Members',
    count: '{{count}} members, Sims, and experts loaded',
    empty: 'No team members found.',
    untitled: 'Team Member',
    noRole: 'No role set',
  },
  member: {
    subtitle: '{{count}} plan records · {{role}}',
    identityTitle: 'Identity',
    noRole: 'Role not configured',
    reviewTitle: 'Plans and SIM Review',
    reviewBody: 'Review plan records, request SIM group feedback, and continue execution from the mobile workspace.',
    requestReview: 'Request SIM Review',
    reviewFailed: 'Review failed',
    untitledPlan: 'Plan {{position}}',
    noPlanStatus: 'Plan record',
  },
  solution: {
    fallbackTitle: 'Solution',
    fallbackSubtitle: 'Deploy, configure, update, and inspect marketplace content.',
    overviewTitle: 'Overview',
    noDescription: 'No description available.',
    deployed: 'Status: Deployed',
    notDeployed: 'Status: Not deployed',
    deploy: 'Deploy Solution',
    redeploy: 'Redeploy Solution',
    deployFailed: 'Deployment failed',
    overridesTitle: 'Deployment Overrides',
    overridesBody:
      'Native deployment uses the same Solution Hub deploy endpoint and refreshes linked agents after completion.',
  },
};
