export type FileProcessingMode = 'secure' | 'direct';

export type FileContentMetadata = {
  /** The file's name as stored. */
  source?: string;
  token_count?: number;
  processing_mode?: FileProcessingMode;
  filetype?: string;
  /** In bytes. */
  filesize?: number;
  char_count?: number;
  word_count?: number;
  chat_attachment_id?: string;
  /** Only in a record that came without any id. */
  client_upload_id?: string;
  [field: string]: unknown;
};

/** A stored file as an upload returns it. Fields that the client doesn't read are passed on. */
export type FileContent = {
  file_id?: string;
  image_id?: string;
  thumbnail_url?: string;
  /** The text extracted from the file. */
  text?: string;
  metadata: FileContentMetadata;
  [field: string]: unknown;
};

/** A picked file as the composer holds it. One restored from a stored record has only its name. */
export type ComposerFileMetadata = {
  filename: string;
  uri?: string;
  mimeType?: string;
  /** In bytes. */
  size?: number;
  processing_mode?: FileProcessingMode;
  quick_analysis?: true;
};

export type UploadPhase = 'uploading' | 'processing' | 'complete' | 'error';

/** One event of an upload's stream. Only its phase has been checked. */
export type UploadEvent = {
  phase: UploadPhase;
  progress?: unknown;
  error?: unknown;
  result?: unknown;
  [field: string]: unknown;
};

/** One file in the composer. */
export type ComposerAttachment = {
  /** Stays the same through retries. */
  id: string;
  metadata: ComposerFileMetadata;
  status: 'uploading' | 'ready' | 'error';
  /** A whole percentage, or -1 while the server reports none. */
  progress: number;
  phase?: UploadPhase;
  error?: string;
  fileContent?: FileContent;
};
