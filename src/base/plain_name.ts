/**
 * A name without what can't be seen in it but changes the text around it: line breaks, and marks that turn
 * the order of letters, as in "photo\u202egpj.exe", which reads "photoexe.jpg".
 */
export function plainName(name: string): string {
  return name.replace(/[\p{Cc}\u202a-\u202e\u2066-\u2069]/gu, "");
}
