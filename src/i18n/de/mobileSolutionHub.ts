import type { mobileSolutionHub as english } from '@/i18n/en/mobileSolutionHub';

export const mobileSolutionHub: typeof english = {
  subtitle: 'Marktplatz-Einträge: {{solutions}} · Bereitstellungen: {{deployments}}',
  webPortalOnly:
    'Der Solution Hub ist vorerst nur im Webportal verfügbar. Melde dich dort mit demselben Konto an, um Lösungen zu entdecken und bereitzustellen.',
  loadFailedTitle: 'Der Solution Hub konnte nicht geladen werden',
  loadFailedBody: 'Der Marktplatz ist nicht erreichbar. Bitte versuche es erneut.',
  retry: 'Erneut versuchen',
  empty: 'Keine Einträge im Solution Hub verfügbar.',
  untitled: 'Unbenannte Lösung',
  noDescription: 'Keine Beschreibung',
};
