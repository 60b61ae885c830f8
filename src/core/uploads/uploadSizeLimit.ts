const MEBIBYTE = 1024 * 1024;

export const MOBILE_MAX_UPLOAD_FILE_BYTES = 50 * MEBIBYTE;

export function isFileTooLargeForUpload(size: number | null | undefined): boolean {
  return typeof size === 'number' && size > MOBILE_MAX_UPLOAD_FILE_BYTES;
}

export function describeUploadSizeLimitMb(): number {
  return MOBILE_MAX_UPLOAD_FILE_BYTES / MEBIBYTE;
}

export const FILE_TOO_LARGE_MESSAGE = `File is too large. Maximum size is ${describeUploadSizeLimitMb()}MB.`;
