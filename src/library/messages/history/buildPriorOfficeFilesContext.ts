import type { GeneratedOfficeFile } from './generatedOfficeFiles';

export const MAX_PRIOR_OFFICE_FILES = 10;

function describeFile(file: GeneratedOfficeFile): string {
  return [
    `- **${file.filename}**`,
    `artifact_id: \`${file.artifactId}\``,
    `format: ${file.format}`,
    ...(file.slides === undefined ? [] : [`slides: ${file.slides}`]),
    ...(file.pages === undefined ? [] : [`pages: ${file.pages}`]),
    `engine: ${file.engine === 'provider' && file.provider ? file.provider : file.engine}`,
  ].join(' | ');
}

/** Tells a model which files it has made so far, so that it can go on working with them. */
export function buildPriorOfficeFilesContext(files: readonly GeneratedOfficeFile[]): string {
  if (files.length === 0) return '';
  return [
    '## Previously generated office files (this conversation)',
    'You generated the following files earlier in this conversation. Reference them by `artifact_id` for follow-up actions (modify, convert, re-use as template, etc.).',
    '',
    ...files.slice(-MAX_PRIOR_OFFICE_FILES).map(describeFile),
    '',
    'To convert a prior file to PDF, call the `office` tool with `action: convert`, `source_ref: <artifact_id>`, `target_format: pdf` (convert is PDF-only). To produce a new or restructured document, use `action: create` with a `documents` list — `create` ignores `source_ref`.',
  ].join('\n');
}
