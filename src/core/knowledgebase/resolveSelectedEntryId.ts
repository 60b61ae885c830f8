/** The chosen entry while it is listed, else the first. */
export function resolveSelectedEntryId(entryIds: readonly string[], chosenId?: string | null): string | null {
  return chosenId && entryIds.includes(chosenId) ? chosenId : (entryIds[0] ?? null);
}
