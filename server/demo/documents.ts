/** Small documents with something in them, for those who open what they have downloaded. */
import { readPicture } from "./media";

/** One page: a title, some lines and a picture below. */
export function pdf(title: string, lines: readonly string[], pictureName: string): Buffer {
  const { bytes, width, height } = readPicture(pictureName);
  const titleSize = Math.min(22, 495 / title.length);
  const text = [title, "", ...lines]
    .map((line, index) => `/F ${index ? 13 : titleSize} Tf <${utf16(line)}> Tj T*`)
    .join("\n");
  const scale = Math.min(495 / width, 400 / height);
  const picture = `q ${scale * width} 0 0 ${scale * height} 50 60 cm /P Do Q`;
  const page = `BT 50 770 Td 26 TL\n${text}\nET\n${picture}`;
  return pdfOf([
    ["<< /Type /Catalog /Pages 2 0 R >>"],
    ["<< /Type /Pages /Kids [3 0 R] /Count 1 >>"],
    [
      "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R",
      "/Resources << /Font << /F 5 0 R >> /XObject << /P 7 0 R >> >> >>",
    ],
    [`<< /Length ${page.length} >>`, "stream", page, "endstream"],
    // Every reader brings a font for this name.
    [
      "<< /Type /Font /Subtype /Type0 /BaseFont /STSong-Light /Encoding /UniGB-UTF16-H",
      "/DescendantFonts [6 0 R] >>",
    ],
    [
      "<< /Type /Font /Subtype /CIDFontType0 /BaseFont /STSong-Light /DW 1000 /W [1 95 500]",
      "/CIDSystemInfo << /Registry (Adobe) /Ordering (GB1) /Supplement 4 >>",
      "/FontDescriptor << /Type /FontDescriptor /FontName /STSong-Light /Flags 6 /ItalicAngle 0",
      "/FontBBox [-25 -254 1000 880] /Ascent 880 /Descent -120 /CapHeight 880 /StemV 93 >> >>",
    ],
    [
      `<< /Type /XObject /Subtype /Image /Width ${width} /Height ${height} /ColorSpace /DeviceRGB`,
      `/BitsPerComponent 8 /Filter /DCTDecode /Length ${bytes.length} >>`,
      "stream",
      bytes,
      "endstream",
    ],
  ]);
}

/** The objects are numbered from 1, and an index at the end says where each begins. */
function pdfOf(objects: readonly (readonly (string | Buffer)[])[]): Buffer {
  const parts: Buffer[] = [];
  let size = 0;
  const write = (part: string | Buffer) => {
    const bytes = Buffer.concat([Buffer.from(part), Buffer.from("\n")]);
    parts.push(bytes);
    size += bytes.length;
  };
  write("%PDF-1.4");
  const offsets = objects.map((lines, index) => {
    const offset = size;
    for (const line of [`${index + 1} 0 obj`, ...lines, "endobj"]) write(line);
    return offset;
  });
  const start = size;
  const entries = offsets.map((offset) => `${String(offset).padStart(10, "0")} 00000 n `);
  const count = objects.length + 1;
  for (const line of ["xref", `0 ${count}`, "0000000000 65535 f ", ...entries]) write(line);
  write(`trailer\n<< /Size ${count} /Root 1 0 R >>\nstartxref\n${start}\n%%EOF`);
  return Buffer.concat(parts);
}

/** Big-endian, as digits. */
function utf16(text: string): string {
  return Buffer.from(text, "utf16le").swap16().toString("hex");
}

/** Spreadsheets know by the mark in front that it isn't in an old encoding. */
export function table(rows: readonly (readonly string[])[]): Buffer {
  return Buffer.from(`\ufeff${rows.map((row) => row.join(",")).join("\n")}\n`);
}
