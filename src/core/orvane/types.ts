/** One piece of personal data or biased wording found in a message. */
export type OrvaneEntity = {
  text: string;
  replacementId: string;
  type: string;
  /** The detector that found it. */
  source: string;
};

/** The result of one privacy check, stored on the user message as `orvaneMetadata`. */
export type OrvaneMetadata = {
  /** True when the check found at least one entity. */
  encrypted: boolean;
  entities: OrvaneEntity[];
  /** The server's own count, which may exceed the entities it lists. */
  entitiesDetected: number;
  types: string[];
  processingTimeMs: number;
  timestamp: string;
};

export type OrvaneCheckOptions = { detectPII: boolean; detectBiases: boolean };
