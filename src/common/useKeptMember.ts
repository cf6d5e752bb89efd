import { useEffect, useState } from "react";
import { type LoginInfo, loadLoginInfo } from "~/api/login_info";
import { useLanguageTag } from "./useTranslation";

/** Who is signed in, as the device remembers it for as long as the server hasn't told. */
export function useKeptMember(isWanted: boolean) {
  const languageTag = useLanguageTag();
  const [info, setInfo] = useState<LoginInfo>();
  useEffect(() => {
    if (isWanted) void loadLoginInfo().then(setInfo);
  }, [isWanted]);

  if (!isWanted || !info) return undefined;
  const { userAvatarBase64 } = info;
  return {
    name: info.userNameI18n?.[languageTag] || info.userName,
    departmentName: info.departmentFullNameI18n?.[languageTag] || info.departmentFullName,
    orgName: info.orgNameI18n?.[languageTag] || info.orgName,
    avatarUrl: userAvatarBase64 && `data:image/png;base64,${userAvatarBase64}`,
  };
}
