const CARRIAGE_RETURN = 13;

type SplitterOptions = {
  maxBufferSize: number;
  /** Gets the line as a range of `text`, so that a line nobody wants is never copied. */
  onLine: (text: string, start: number, end: number) => void;
  onTrim: () => void;
};

/** Only new text is searched for line ends, so a long line in small pieces costs no more than its length. */
export function createLineSplitter({ maxBufferSize, onLine, onTrim }: SplitterOptions) {
  let rest = '';

  function emit(text: string, start: number, end: number): void {
    onLine(text, start, end > start && text.charCodeAt(end - 1) === CARRIAGE_RETURN ? end - 1 : end);
  }

  function feed(text: string): void {
    let start = 0;
    for (let end = text.indexOf('\n'); end !== -1; end = text.indexOf('\n', start)) {
      if (rest === '') {
        emit(text, start, end);
      } else {
        const line = rest + text.slice(0, end);
        rest = '';
        emit(line, 0, line.length);
      }
      start = end + 1;
    }
    rest += start === 0 ? text : text.slice(start);

    if (rest.length > maxBufferSize) {
      rest = rest.slice(rest.length - Math.floor(maxBufferSize / 2));
      onTrim();
    }
  }

  return { feed, hasRest: () => rest !== '', clear: () => void (rest = '') };
}
