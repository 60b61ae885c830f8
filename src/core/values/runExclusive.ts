/** Runs `task` unless `flag` says that one is running, and tells whether it did. A double tap sends once. */
export async function runExclusive(
  flag: { current: boolean },
  task: () => Promise<unknown>,
  onBusyChange?: (busy: boolean) => void,
): Promise<boolean> {
  if (flag.current) return false;
  flag.current = true;
  try {
    onBusyChange?.(true);
    await task();
    return true;
  } finally {
    flag.current = false;
    onBusyChange?.(false);
  }
}
