export const mobileKnowledgebase = {
  title: 'Knowledgebase',
  entryCount: '{{count}} entries available',
  empty: 'No knowledgebase entries found.',
  encrypted: 'Encrypted',
  noSummary: 'No summary',
  selectPrompt: 'Select an entry to view and edit it.',
  gate: {
    encrypted: "This note is encrypted and can't be edited from mobile yet.",
    collaborative: "This note is being edited collaboratively and can't be edited from mobile yet.",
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
    resourcesTitle: 'Resources and Versions',
    resourcesBody:
      'Linked resources, share controls, and version restore stay on this detail route so desktop modals become native panels.',
  },
};
