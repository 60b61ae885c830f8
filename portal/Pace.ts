export type Pace = 'natural' | 'fast';
