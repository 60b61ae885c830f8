export interface TextTable {
  [segment: string]: string | TextTable;
}

export interface TextValues {
  /** Chooses between the "_one" and "_other" form, and fills "{{count}}". */
  count?: number;
  /** Shown when no table holds the key. */
  defaultValue?: string;
  [placeholder: string]: string | number | undefined;
}

type WithoutPluralSuffix<Name extends string> = Name extends `${infer Plain}_${'one' | 'other'}` ? Plain : Name;

/** The dotted path of every text of a table. A plural pair is looked up by its plain key. */
export type KeysOf<Table> = {
  [Name in keyof Table & string]: Table[Name] extends string
    ? WithoutPluralSuffix<Name>
    : `${Name}.${KeysOf<Table[Name]>}`;
}[keyof Table & string];

export interface Lookup<Key extends string> {
  /** A key that ends in a value from the server may be unknown, so it needs a default text. */
  (key: string, values: TextValues & { defaultValue: string }): string;
  (key: Key, values?: TextValues): string;
}
