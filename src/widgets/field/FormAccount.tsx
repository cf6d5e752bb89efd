/** Tells password managers whose password a form is about. Nobody sees it. */
export function FormAccount({ account }: { account: string }) {
  return <input hidden readOnly name="username" autoComplete="username" value={account} />;
}
