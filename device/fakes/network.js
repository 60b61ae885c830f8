// The native half of `expo/fetch`, over Node's fetch. Its JavaScript half runs as it does on a phone.
const { modules, SharedObject } = globalThis.expo;

// Small enough to cut characters of several bytes in two.
const PIECE_BYTES = 7;

class NativeResponse extends SharedObject {
  get _rawHeaders() {
    return Array.from(this.answer.headers, ([name, value]) => [name, value]);
  }
  get status() {
    return this.answer.status;
  }
  get statusText() {
    return this.answer.statusText;
  }
  get url() {
    return this.answer.url;
  }
  text() {
    return this.answer.text();
  }
  async arrayBuffer() {
    return Uint8Array.from(new Uint8Array(await this.answer.arrayBuffer())).buffer;
  }
  cancelStreaming() {}
  async startStreaming() {
    this.forwardBody().catch((error) => this.emit('didFailWithError', error.message));
    return null;
  }
  async forwardBody() {
    const isEventStream = this.answer.headers.get('content-type')?.includes('event-stream');
    for await (const bytes of this.answer.body ?? []) {
      const step = isEventStream ? PIECE_BYTES : bytes.length;
      for (let start = 0; start < bytes.length; start += step) {
        this.emit('didReceiveResponseData', new Uint8Array(bytes.subarray(start, start + step)));
      }
    }
    this.emit('didComplete');
  }
}

class NativeRequest extends SharedObject {
  constructor(response) {
    super();
    this.response = response;
    this.controller = new globalThis.host.AbortController();
  }
  async start(url, { method, headers }, body) {
    try {
      this.response.answer = await globalThis.host.fetch(url, {
        method,
        headers,
        body,
        signal: this.controller.signal,
      });
    } catch (error) {
      // A phone rejects with a plain error, also for a cancelled request.
      throw new Error(error.message);
    }
  }
  cancel() {
    this.controller.abort();
  }
}

modules.ExpoFetchModule = { NativeRequest, NativeResponse };
