/** What the device keeps of its last login. The first screen needs it: the schema stays out of here. */
import { optional, record } from "~/base/record";
import { isObject } from "~/base/value";
import type { UserAuthInfo } from "~/dto";
import { platform } from "~/platform";
import { deviceStorage } from "./secure_storage";

type TextsByLanguage = Readonly<Record<string, string>>;

export class LoginInfo extends record("LoginInfo", {
  backendUrl: optional<string>(),
  userName: optional<string>(),
  userNameI18n: optional<TextsByLanguage>(),
  departmentFullName: optional<string>(),
  departmentFullNameI18n: optional<TextsByLanguage>(),
  orgName: optional<string>(),
  orgNameI18n: optional<TextsByLanguage>(),
  userAvatarBase64: optional<string>(),
  userAuthInfo: optional<UserAuthInfo>(),
  lastPasswordLoginAccount: optional<string>(),
  lastPhoneCodeLoginAccount: optional<string>(),
  legalTermsVersion: optional<string>(),
  legalPrivacyVersion: optional<string>(),
  splashLegalAgreement: optional<boolean>(),
}) {}

const entryName = "lm.login_info";

/** A field that doesn't hold what it should counts as absent. */
export async function loadLoginInfo(): Promise<LoginInfo> {
  const stored = await deviceStorage.read(entryName);
  if (!isObject(stored)) return new LoginInfo();
  const { userAuthInfo, ...others } = stored;
  const fields = Object.keys(new LoginInfo())
    .filter((name) => holdsItsKind(name, others[name]))
    .map((name) => [name, others[name]]);
  return new LoginInfo({
    ...Object.fromEntries(fields),
    userAuthInfo: isObject(userAuthInfo) ? await readUserAuthInfo(userAuthInfo) : undefined,
  });
}

/** What decides where the app begins. It comes without the protocol, which takes longer to load. */
export async function loadSignIn(): Promise<{ userId?: string; hasConsented: boolean }> {
  const stored = await deviceStorage.read(entryName);
  if (!isObject(stored)) return { hasConsented: false };
  const { userAuthInfo, splashLegalAgreement } = stored;
  const { userId, userAuthToken } = isObject(userAuthInfo) ? userAuthInfo : {};
  return {
    userId: typeof userId === "string" && userAuthToken ? userId : undefined,
    hasConsented: splashLegalAgreement === true,
  };
}

/**
 * Changes run one after the other, those of other windows too, so that none loses what another has written.
 * Returning the same record writes nothing. False when the device refused.
 */
export function changeLoginInfo(change: (info: LoginInfo) => LoginInfo): Promise<boolean> {
  return platform.inTurn(entryName, async () => {
    const before = await loadLoginInfo();
    const after = change(before);
    if (after === before) return true;
    const userAuthInfo = after.userAuthInfo && jsonOf(after.userAuthInfo);
    return deviceStorage.write(entryName, { ...after, userAuthInfo });
  });
}

function holdsItsKind(name: string, value: unknown): boolean {
  if (name === "splashLegalAgreement") return typeof value === "boolean";
  if (!name.endsWith("I18n")) return typeof value === "string";
  return isObject(value) && Object.values(value).every((text) => typeof text === "string");
}

/** Numbers of 64 bits are decimal texts in JSON. */
function jsonOf(message: UserAuthInfo): object {
  const fields = Object.entries(message).filter(([name]) => !name.startsWith("$"));
  return Object.fromEntries(
    fields.map(([name, value]) => [name, typeof value === "bigint" ? String(value) : value]),
  );
}

async function readUserAuthInfo(stored: Record<string, unknown>): Promise<UserAuthInfo> {
  const { emptyOf, make, UserAuthInfoSchema } = await import("~/dto");
  const empty = emptyOf(UserAuthInfoSchema);
  const fields = UserAuthInfoSchema.fields.map(({ localName }) => {
    const value = stored[localName];
    const kind = typeof empty[localName as keyof UserAuthInfo];
    if (kind === "bigint") return [localName, int64Of(value)];
    return [localName, typeof value === kind ? value : undefined];
  });
  return make(UserAuthInfoSchema, Object.fromEntries(fields));
}

function int64Of(value: unknown): bigint | undefined {
  return typeof value === "string" && /^-?\d+$/.test(value) ? BigInt(value) : undefined;
}
