import type { mobileKnowledgebase as english } from '@/i18n/en/mobileKnowledgebase';

export const mobileKnowledgebase: typeof english = {
  title: 'Wissensdatenbank',
  entryCount: 'Verfügbare Einträge: {{count}}',
  empty: 'Keine Einträge in der Wissensdatenbank gefunden.',
  encrypted: 'Verschlüsselt',
  noSummary: 'Keine Zusammenfassung',
  unsaved: 'Nicht gespeicherte Änderungen',
  selectPrompt: 'Wähle einen Eintrag, um ihn anzusehen und zu bearbeiten.',
  gate: {
    encrypted: 'Diese Notiz ist verschlüsselt und kann in der App noch nicht bearbeitet werden.',
    collaborative: 'Diese Notiz wird gemeinsam bearbeitet und kann in der App noch nicht geändert werden.',
  },
  gone: 'Diese Notiz gibt es nicht mehr.',
  cannotTakeEdits: {
    deleted:
      'Diese Notiz wurde anderswo gelöscht. Deine Änderungen sind noch auf diesem Gerät: Kopiere, was du brauchst.',
    encrypted:
      'Diese Notiz wurde anderswo verschlüsselt und kann deine Änderungen nicht aufnehmen. Sie sind noch auf diesem Gerät: Kopiere, was du brauchst.',
    collaborative:
      'Diese Notiz wird jetzt gemeinsam bearbeitet und kann deine Änderungen nicht aufnehmen. Sie sind noch auf diesem Gerät: Kopiere, was du brauchst.',
    readOnly:
      'Diese Notiz lässt sich nur noch lesen und kann deine Änderungen nicht aufnehmen. Sie sind noch auf diesem Gerät: Kopiere, was du brauchst.',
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
    changedElsewhere: 'Diese Notiz wurde anderswo geändert. Speichere erneut, um die andere Fassung zu ersetzen.',
    noEdits: 'Keine ungespeicherten Änderungen.',
    kept: 'Deine Änderungen sind noch nicht gespeichert. Dieses Gerät bewahrt sie auf.',
    cannotKeep:
      'Deine Änderungen lassen sich auf diesem Gerät nicht aufbewahren. Speichere sie, bevor du die App schließt.',
    discard: 'Änderungen verwerfen',
    bringBack: 'Änderungen zurückholen',
    resourcesTitle: 'Ressourcen und Versionen',
    resourcesBody:
      'Verknüpfte Ressourcen, Freigaben und das Wiederherstellen von Versionen bleiben auf dieser Detailseite, sodass aus Desktop-Dialogen native Bereiche werden.',
  },
};
