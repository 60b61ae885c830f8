type DatasourceKind = { types: string[]; scheme: string; icon: string };

const DATASOURCE_KINDS: DatasourceKind[] = [
  { types: ['nextcloud'], scheme: 'NextCloud', icon: 'IconCloud' },
  { types: ['sharepoint'], scheme: 'SharePoint', icon: 'IconWorldWww' },
  { types: ['onedrive'], scheme: 'OneDrive', icon: 'IconBrandOnedrive' },
  { types: ['gdrive', 'googledrive', 'drive'], scheme: 'Drive', icon: 'IconBrandGoogleDrive' },
  { types: ['smb', 'cifs'], scheme: 'SMB', icon: 'IconServer' },
  { types: ['local'], scheme: 'Files', icon: 'IconFolder' },
];

const OTHER_KIND: DatasourceKind = { types: [], scheme: 'Files', icon: 'IconServer' };

function datasourceKind(type?: string | null): DatasourceKind {
  const lowerCase = (type ?? '').toLowerCase();
  return DATASOURCE_KINDS.find((kind) => kind.types.includes(lowerCase)) ?? OTHER_KIND;
}

export function datasourceScheme(type?: string | null): string {
  return datasourceKind(type).scheme;
}

export function datasourceIconName(type?: string | null): string {
  return datasourceKind(type).icon;
}
