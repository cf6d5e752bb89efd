/** "123 456 789": how the number of a meeting is read out. */
export function meetingNumberText(numberId: string): string {
  return (numberId.match(/\d{1,3}/g) ?? []).join(" ");
}
