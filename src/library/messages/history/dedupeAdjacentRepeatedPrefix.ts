const MAX_UNIT_LENGTH = 200;
const MIN_LOWERCASE_UNIT_LENGTH = 4;

/** Words repeated with blanks between them, and short sounds such as "lollollol", may be meant. */
function couldBeStutter(unit: string): boolean {
  if (unit.trim() === '' || /[\r\n]|^[ \t]|[ \t]$/.test(unit)) return false;
  return unit.length >= MIN_LOWERCASE_UNIT_LENGTH || /^[A-ZÄÖÜ]/.test(unit);
}

/** Collapses a beginning that a model stuttered ("HelloHelloHello there") to one copy. The longest unit wins. */
export function dedupeAdjacentRepeatedPrefix(
  text: string,
  { minLength = 3, minRepeats = 3 }: { minLength?: number; minRepeats?: number } = {},
): string {
  for (let length = Math.min(Math.floor(text.length / minRepeats), MAX_UNIT_LENGTH); length >= minLength; length--) {
    const unit = text.slice(0, length);
    if (!couldBeStutter(unit)) continue;
    let copies = 1;
    while (text.startsWith(unit, copies * length)) copies++;
    if (copies >= minRepeats) return unit + text.slice(copies * length);
  }
  return text;
}
