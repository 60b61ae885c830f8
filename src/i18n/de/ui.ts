import type { ui as english } from '@/i18n/en/ui';

export const ui: typeof english = {
  retry: 'Erneut versuchen',
  refresh: 'Aktualisieren',
  player: {
    play: 'Abspielen',
    pause: 'Pause',
    seek: 'Position',
    skipBack: '-15 s',
    skipForward: '+15 s',
    video: 'Video',
    playVideo: 'Video abspielen',
    refused: 'Der Browser hat die Wiedergabe blockiert. Starte sie noch einmal.',
  },
  connectionLost: 'Der Server ist nicht erreichbar. Prüfe deine Verbindung und versuche es noch einmal.',
  noAnswerInTime: 'Der Server hat nicht rechtzeitig geantwortet.',
  answerLost:
    'Die Antwort des Servers ist nicht angekommen. Vielleicht hat die Arbeit trotzdem begonnen: Sieh nach, bevor du es noch einmal versuchst.',
  answerUnderWay:
    'In diesem Chat wird auf einem anderen Gerät noch eine Antwort geschrieben. Versuche es, sobald sie fertig ist.',
  tooLarge: 'Zu groß für den Server. Verkleinere es und versuche es noch einmal.',
  unreadableAnswer: 'Der Server antwortet gerade nicht richtig. Versuche es gleich noch einmal.',
  cancel: 'Abbrechen',
  ok: 'OK',
  sheet: 'Dialog',
  close: 'Schließen',
  closeSheet: 'Chat-Einstellungen schließen',
  closeSheetBackdrop: 'Fenster schließen',
  closeModalBackdrop: 'Dialog schließen',
  closeMenu: 'Menü schließen',
  resizeSheet: 'Höhe des Fensters ändern',
  openMenu: 'Aktionen anzeigen',
};
