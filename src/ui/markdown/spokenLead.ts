/** What a phone's screen reader says first in a part of a text. Undefined where the whole text is one element. */
export type SpokenLead = string | undefined;

/** Only the first of several parts begins with the lead of them all. */
export const leadAt = (index: number, lead: SpokenLead): SpokenLead => (index === 0 ? lead : lead && '');
