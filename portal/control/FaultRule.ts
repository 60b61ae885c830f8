export type FaultRule = {
  /** Absent: any method. */
  method?: string;
  /** Exact, or with `*` for any characters. A query names parameters that must be there: `/api/storage?type=dialog`. */
  path: string;
  /** How many requests it hits. Absent: all, until cleared. */
  times?: number;
  /** How many matching requests pass untouched first. */
  skip?: number;
  /** With a status or a body the rule answers in place of the portal. */
  status?: number;
  headers?: Record<string, string>;
  /** A text is sent as it is, anything else as JSON. */
  body?: unknown;
  /** Waits before anything else happens, also before the portal's own answer. */
  delayMs?: number;
  /** Ends the connection without an answer. */
  drop?: boolean;
  /** Closes an event stream after this many events. */
  cutAfterEvents?: number;
};
