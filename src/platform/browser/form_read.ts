/** A field of a form, as the browser has sent it. */
export interface FormPart {
  readonly name: string;
  /** Only files have one. */
  readonly fileName?: string;
  readonly type: string;
  readonly content: Blob;
}

/** So much is looked at together. */
const PIECE_SIZE = 8 * 1024 * 1024;
const MAX_HEADERS_SIZE = 8 * 1024;

/**
 * The fields of a form that was sent as "multipart/form-data". Their contents stay on the disk:
 * `Response.formData` would take all of them into memory, and there may be large files.
 */
export async function formRead(form: Blob, pieceSize = PIECE_SIZE): Promise<FormPart[]> {
  const [boundary = ""] = (await form.slice(0, 200).text()).split("\r\n");
  const delimiter = new TextEncoder().encode(`\r\n${boundary}`);
  const parts: FormPart[] = [];
  let begin = boundary.length;
  for await (const end of placesOf(delimiter, form, pieceSize)) {
    parts.push(await partRead(form.slice(begin, end)));
    begin = end + delimiter.length;
  }
  return parts;
}

async function* placesOf(
  pattern: Uint8Array,
  blob: Blob,
  pieceSize: number,
): AsyncGenerator<number> {
  const [first = 0] = pattern;
  for (let offset = 0; offset < blob.size; offset += pieceSize) {
    const piece = blob.slice(offset, offset + pieceSize + pattern.length - 1);
    const bytes = new Uint8Array(await piece.arrayBuffer());
    for (let at = bytes.indexOf(first); at >= 0; at = bytes.indexOf(first, at + 1)) {
      if (pattern.every((byte, index) => bytes[at + index] === byte)) yield offset + at;
    }
  }
}

async function partRead(part: Blob): Promise<FormPart> {
  const beginning = new Uint8Array(await part.slice(0, MAX_HEADERS_SIZE).arrayBuffer());
  // With one letter for each byte, the place in the text is that in the part.
  const length = new TextDecoder("latin1").decode(beginning).indexOf("\r\n\r\n");
  if (length < 0) throw new Error("a field of the form has no end to its headers");
  const headers = new TextDecoder().decode(beginning.subarray(0, length));
  const fileName = /; filename="([^"]*)"/i.exec(headers)?.[1];
  return {
    name: /; name="([^"]*)"/i.exec(headers)?.[1] ?? "",
    fileName: fileName?.replace(/%(22|0D|0A)/gi, decodeURIComponent),
    type: /\r\ncontent-type: *([^\r]*)/i.exec(headers)?.[1] ?? "",
    content: part.slice(length + 4),
  };
}
