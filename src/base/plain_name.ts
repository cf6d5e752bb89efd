/** A text without the marks that turn the order of letters, as in "photo\u202egpj.exe", which reads "photoexe.jpg". */
export function unturnedText(text: string): string {
  return text.replace(/\p{Bidi_Control}/gu, "");
}

/**
 * A name as it is shown: without what can't be seen in it but changes the text around it, such marks and line
 * breaks. Where it is stored, sent or compared it stays as it was chosen.
 */
export function plainName(name: string): string {
  return unturnedText(name).replace(/[\p{Cc}\p{Zl}\p{Zp}]/gu, "");
}
