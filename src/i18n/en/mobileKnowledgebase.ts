export const mobileKnowledgebase = {
  title: 'Knowledgebase',
  entryCount: '{{count}} entries available',
  empty: 'No knowledgebase entries found.',
  encrypted: 'Encrypted',
  noSummary: 'No summary',
  unsaved: 'Unsaved changes',
  selectPrompt: 'Select an entry to view and edit it.',
  gate: {
    encrypted: "This note is encrypted and can't be edited from mobile yet.",
    collaborative: "This note is being edited collaboratively and can't be edited from mobile yet.",
  },
  gone: "This note doesn't exist any more.",
  cannotTakeEdits: {
    deleted: 'This note has been deleted elsewhere. Your changes are still on this device: copy what you need.',
    encrypted:
      "This note has been encrypted elsewhere and can't take your changes. They are still on this device: copy what you need.",
    collaborative:
      "This note is now edited collaboratively and can't take your changes. They are still on this device: copy what you need.",
    readOnly:
      "This note can only be read now and can't take your changes. They are still on this device: copy what you need.",
  },
  editor: {
    fallbackTitle: 'Knowledgebase Entry',
    fallbackSubtitle: 'Edit markdown, summary, and chat-ready context.',
    titleLabel: 'Title',
    titlePlaceholder: 'Entry title',
    summaryLabel: 'Summary',
    summaryPlaceholder: 'Short summary',
    markdownLabel: 'Markdown',
    markdownPlaceholder: 'Write or update this note...',
    save: 'Save Entry',
    saved: 'Saved to Knowledgebase.',
    saveFailed: 'Save failed',
    changedElsewhere: 'This note has been changed elsewhere. Save again to replace that version with yours.',
    noEdits: 'No unsaved changes.',
    kept: 'Your changes are not saved yet. This device keeps them.',
    cannotKeep: "Your changes can't be kept on this device. Save them before you close the app.",
    discard: 'Discard changes',
    bringBack: 'Bring my changes back',
    resourcesTitle: 'Resources and Versions',
    resourcesBody:
      'Linked resources, share controls, and version restore stay on this detail route so desktop modals become native panels.',
  },
};
