export const mobileSolutionHub = {
  subtitle: '{{solutions}} marketplace entries · {{deployments}} deployments',
  webPortalOnly:
    'Solution Hub is only available on the web portal for now. Sign in there with the same account to browse and deploy solutions.',
  loadFailedTitle: 'Could not load Solution Hub',
  loadFailedBody: 'The marketplace could not be reached. Please try again.',
  retry: 'Try again',
  empty: 'No Solution Hub entries available.',
  untitled: 'Untitled solution',
  noDescription: 'No description',
};
