/*
 * Work that goes on when its screen closes, and that the same screen, opened again, must not start a second time.
 * It is forgotten with the session.
 */
import { create } from 'zustand';

const useWork = create<Record<string, object | undefined>>(() => ({}));

export const isUnderWay = (workId: string | undefined) =>
  workId !== undefined && useWork.getState()[workId] !== undefined;

export const useIsUnderWay = (workId: string | undefined) =>
  useWork((works) => workId !== undefined && works[workId] !== undefined);

/** Returns the function that notes the end. */
export function noteWork(workId: string): () => void {
  const work = {};
  useWork.setState({ [workId]: work });
  return () => useWork.setState((works) => (works[workId] === work ? { [workId]: undefined } : works));
}

export const forgetWork = () => useWork.setState({}, true);
