/*
 * The phones' engine can't list its time zones. Import this module for `Intl.supportedValuesOf('timeZone')`.
 *
 * The list is ready-made: asking the engine for each name builds a date formatter, and all of them take a phone two
 * seconds. A phone with an older system may refuse a name of the list, so check a name before you use it.
 */
import { TIME_ZONES } from './timeZones';

Intl.supportedValuesOf ??= (key) => {
  if (key !== 'timeZone') throw new RangeError(`No list of "${key}"`);
  return [...TIME_ZONES];
};
