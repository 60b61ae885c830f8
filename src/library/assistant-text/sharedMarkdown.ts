export const SHARED_MARKDOWN_TODO = 'shared-markdown';
