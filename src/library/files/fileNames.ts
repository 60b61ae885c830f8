const ELLIPSIS = '…';

/** With its dot. Neither ".env" nor "file." has one. */
function dottedExtension(name: string): string {
  const dot = name.lastIndexOf('.');
  return dot > 0 && dot < name.length - 1 ? name.slice(dot) : '';
}

/** The lower-case extension of a file name or an address, or "". */
export function extensionOf(nameOrAddress: string): string {
  const [path = ''] = nameOrAddress.trim().toLowerCase().split(/[?#]/, 1);
  return dottedExtension(path).slice(1);
}

/** Shortens a name to `maxLength` and keeps its extension in sight where there is room. */
export function truncateFilenameMiddle(name: string, maxLength: number): string {
  if (maxLength <= 1 || name.length <= maxLength) return name;
  const extension = dottedExtension(name);
  const room = maxLength - extension.length - ELLIPSIS.length;
  return room > 0 ? name.slice(0, room) + ELLIPSIS + extension : name.slice(0, maxLength - 1) + ELLIPSIS;
}
