const phonePattern = /^(\+\d{1,2}\s?)?1?-?\.?\s?\(?\d{3}\)?[\s.-]?\d{3}[\s.-]?\d{4}$/;

/** Also true of numbers written with brackets, blanks, points or hyphens. */
export function isPhoneNumber(text: string): boolean {
  return phonePattern.test(text);
}

/** As the server knows it: "+" and the digits. A number without its country is one of China. */
export function formatPhoneNumber(text: string): string {
  if (!text) return "";
  const whole = text.startsWith("+") ? text : `+86${text}`;
  return `+${whole.replace(/\D/g, "")}`;
}
