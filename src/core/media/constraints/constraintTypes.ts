export const DOCUMENT_SCHEMA = 'http://json-schema.org/draft-07/schema#';

/** Some models keep their durations as strings. */
export type OptionValue = string | number;

/** The user's current choices by option type: `model`, `aspectRatio`, `quality`, `duration` and so on. */
export type Selections = Readonly<Record<string, OptionValue | null | undefined>>;

/** While the selections match `if`, each list named in `then` is narrowed to the values given there. */
export type Conditional = {
  type: 'conditional';
  if: Record<string, OptionValue>;
  then: Record<string, OptionValue | OptionValue[]>;
  /** Shown as the reason for a refusal. */
  description: string;
};

/** Only conditionals are enforced; the other entries document the outside service. */
export type ConstraintEntry =
  | Conditional
  | { type: 'prompt_length'; maxLength: number; description: string }
  | { type: 'parameter_type'; parameter: string; expectedType: string; description: string }
  | { type: 'mutual_exclusion'; groups: string[][]; description: string }
  | { type: 'note'; description: string };

export type ConstraintRecord = {
  name: string;
  aspectRatios?: string[];
  qualities?: string[];
  durations?: OptionValue[];
  modes?: string[];
  capabilities?: string[];
  generationModes?: string[];
  maxImages?: number;
  /** The model's id at the media aggregator. */
  kieModel?: string;
  constraints: ConstraintEntry[];
  notes: string;
};

export type ImageConstraints = ConstraintRecord & {
  sizes?: string[];
  maxResolution?: string;
  maxInputImages?: number;
  resolutionOptions?: string[];
  outputFormatOptions?: string[];
};

export type VideoConstraints = ConstraintRecord & {
  family: string;
  familyDisplayName: string;
  variantName: string;
  provider: string;
  apiEndpoint: string;
  apiModel?: string;
  xaiModel?: string;
  referenceMedia?: Record<string, string | number | boolean>;
  disabled?: boolean;
};

export type MusicConstraints = ConstraintRecord & {
  maxDuration: number;
  variants?: string[];
  supportedTools?: string[];
};
