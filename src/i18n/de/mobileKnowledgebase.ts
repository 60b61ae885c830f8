import type { mobileKnowledgebase as english } from '@/i18n/en/mobileKnowledgebase';

export const mobileKnowledgebase: typeof english = {
  title: 'Wissensdatenbank',
  entryCount: '{{count}} Einträge verfügbar',
  empty: 'Keine Einträge in der Wissensdatenbank gefunden.',
  encrypted: 'Verschlüsselt',
  noSummary: 'Keine Zusammenfassung',
  selectPrompt: 'Wähle einen Eintrag, um ihn anzusehen und zu bearbeiten.',
  gate: {
    encrypted: 'Diese Notiz ist verschlüsselt und kann in der App noch nicht bearbeitet werden.',
    collaborative: 'Diese Notiz wird gemeinsam bearbeitet und kann in der App noch nicht geändert werden.',
  },
  editor: {
    fallbackTitle: 'Eintrag der Wissensdatenbank',
    fallbackSubtitle: 'Markdown, Zusammenfassung und Kontext für Chats bearbeiten.',
    titleLabel: 'Titel',
    titlePlaceholder: 'Titel des Eintrags',
    summaryLabel: 'Zusammenfassung',
    summaryPlaceholder: 'Kurze Zusammenfassung',
    markdownLabel: 'Markdown',
    markdownPlaceholder: 'Notiz schreiben oder aktualisieren...',
    save: 'Eintrag speichern',
    saved: 'In der Wissensdatenbank gespeichert.',
    saveFailed: 'Speichern fehlgeschlagen',
    resourcesTitle: 'Ressourcen und Versionen',
    resourcesBody:
      'Verknüpfte Ressourcen, Freigaben und das Wiederherstellen von Versionen bleiben auf dieser Detailseite, sodass aus Desktop-Dialogen native Bereiche werden.',
  },
};
