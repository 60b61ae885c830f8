import { clampTemperature, TEMPERATURE_MAX, TEMPERATURE_MIN, TEMPERATURE_STEP } from './temperature';

const RANGE = TEMPERATURE_MAX - TEMPERATURE_MIN;

/** Where a temperature is on the slider's track, in whole percent. */
export function temperatureTrackPercent(value: number): number {
  return Math.round(((clampTemperature(value) - TEMPERATURE_MIN) / RANGE) * 100);
}

/** A track that isn't measured yet keeps the current value. */
export function valueFromPosition(position: number, trackWidth: number, current: number): number {
  return trackWidth > 0 ? clampTemperature(TEMPERATURE_MIN + (position / trackWidth) * RANGE) : current;
}

export function stepTemperature(value: number, steps: number): number {
  return clampTemperature(value + steps * TEMPERATURE_STEP);
}
