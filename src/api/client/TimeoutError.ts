/** The portal gave no answer. A write may have happened all the same, so nothing repeats one by itself. */
export class TimeoutError extends Error {
  constructor() {
    super('The server did not answer in time.');
    this.name = 'TimeoutError';
  }
}
