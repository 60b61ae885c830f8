/** Reserved for a default entry, which no screen creates. */
export const DEFAULT_PRIMING_ID = 'default-priming-entry-0000-000000000000';
