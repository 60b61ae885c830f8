import { asRecord, asText, finiteNumber, isRecord, recordsIn, type UnknownRecord } from '@/core/values/narrow';
import { extractToolBlocksRobust } from '@/library/assistant-text/toolBlocks';
import { uniqueBy } from '@/library/values/uniqueBy';
import { readYamlDocuments } from './readYamlDocuments';

const OFFICE_FORMATS = ['docx', 'xlsx', 'pptx', 'pdf'] as const;

export type GeneratedOfficeFile = {
  artifactId: string;
  filename: string;
  format: (typeof OFFICE_FORMATS)[number];
  engine: 'local' | 'provider';
  provider?: string;
  pages?: number;
  slides?: number;
  /** When the file was read from the answer. */
  timestamp: string;
  previewArtifactId?: string;
  pdfArtifactId?: string;
};

function readFilename({ filename, source_ref, format }: UnknownRecord): string {
  const isConversion = typeof source_ref === 'string' && typeof format === 'string';
  return asText(filename) || (isConversion ? `${source_ref}_converted.${format}` : 'document');
}

function readFiles(output: UnknownRecord): GeneratedOfficeFile[] {
  const candidates: unknown[] = Array.isArray(output.files) ? output.files : [output];
  return recordsIn(candidates).flatMap((file) => {
    if (typeof file.artifact_id !== 'string') return [];
    const engine = asText(file.engine) ?? asText(output.engine);
    return {
      artifactId: file.artifact_id,
      filename: readFilename(file),
      format: OFFICE_FORMATS.find((format) => format === file.format) ?? 'docx',
      engine: engine && engine !== 'local' ? 'provider' : 'local',
      provider: asText(file.provider) ?? asText(output.provider),
      pages: finiteNumber(file.pages),
      slides: finiteNumber(file.slides),
      timestamp: new Date().toISOString(),
      previewArtifactId: asText(file.preview_artifact_id),
      pdfArtifactId: asText(file.pdf_artifact_id),
    };
  });
}

/** The files of an office tool block; nothing for a block of another tool. */
function readOfficeBlock(yaml: string): GeneratedOfficeFile[] | undefined {
  const document = readYamlDocuments(yaml).find(isRecord);
  if (!document) return undefined;
  const files = Array.isArray(document.output) ? [] : readFiles(asRecord(document.output) ?? document);
  const toolName = asText(document.tool_name);
  return toolName === 'office' || (!toolName && files.length > 0) ? files : undefined;
}

export function dedupeGeneratedOfficeFiles(files: GeneratedOfficeFile[] | null | undefined): GeneratedOfficeFile[] {
  if (!Array.isArray(files)) return [];
  return uniqueBy(files.filter(isRecord), (file) =>
    file.artifactId ? `id:${file.artifactId}` : `nf:${file.filename ?? ''}|${file.format ?? ''}`,
  );
}

export function extractGeneratedOfficeFiles(text: string | null | undefined): {
  files: GeneratedOfficeFile[];
  officeBlockMatches: string[];
} {
  const officeBlocks = extractToolBlocksRobust(asText(text) ?? '').flatMap(({ yamlContent, fullMatch }) => {
    const files = readOfficeBlock(yamlContent);
    return files ? [{ files, fullMatch }] : [];
  });
  return {
    files: dedupeGeneratedOfficeFiles(officeBlocks.flatMap((block) => block.files)),
    officeBlockMatches: officeBlocks.map((block) => block.fullMatch),
  };
}
