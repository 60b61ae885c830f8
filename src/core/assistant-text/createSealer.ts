import { sealAnswer, type SealedText } from './sealedText';
import { createSettler } from './settling';

/** Behind a chunk of an answer, this line gets sealed if the chunk leaves something open. */
const PROBE = '\n  <|';

/** Makes a `sealAnswer` for the versions of one answer, which reads only what is new while the text grows. */
export function createSealer(): typeof sealAnswer {
  const split = createSettler(
    () => ({ text: '', isPlain: true }),
    (settled, chunk) => {
      const sealed = sealAnswer(chunk + PROBE, true);
      if (!sealed.endsWith(PROBE) || chunk.includes('<internal')) return false;
      settled.isPlain &&= sealed === chunk + PROBE;
      settled.text += sealed.slice(0, -PROBE.length);
      return true;
    },
  );

  return (answer, isGrowing) => {
    if (!isGrowing) return sealAnswer(answer);
    const { settled, tail } = split(answer);
    const sealed = sealAnswer(tail, true);
    // Most answers hold nothing to seal, and a joined text costs whoever reads it next.
    return settled.isPlain && sealed === tail ? (answer as SealedText) : ((settled.text + sealed) as SealedText);
  };
}
