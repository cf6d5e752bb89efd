/*
 * Lists the sign-in data of the account and leads to the pages that change it. The user name,
 * e-mail, phone and password cells are delicate: a tap first performs TwoFactorCheckAction, and
 * only if that succeeds does the cell run its own action. Two-factor settings and the device list
 * open directly. The values come from the store, so they change here without a reload.
 */
import { useState } from "react";
import { TwoFactorCheckAction } from "~/actions/me/account";
import { nav } from "~/base/nav";
import { LoadingIcon } from "~/common/LoadingIcon";
import { scaledFontSize } from "~/common/scale";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { phoneWithoutCountryCode } from "~/store/entries/display_name";
import { perform } from "~/store/store";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell, type ListCellProps } from "~/widgets/cell/ListCell";
import { useEntry } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { loginUsernameEdit } from "./login_username_edit";

/** What I sign in with, and where I am signed in. */
export function SecuritySettingPage() {
  const { t } = useTranslation("pages.home.profile.profile_setting.security_setting");
  const secret = useStoreSelector(({ profile }) => profile.userSecret);
  // Stays an empty string when missing, because the edit dialog gets it as it is. Only the cell
  // puts the "unset" text in its place, and that text can't be selected.
  const username = secret?.userLoginUsername ?? "";
  const email = secret?.userLoginEmail;
  const phone = phoneWithoutCountryCode(secret?.userLoginPhone);
  const unset = t("common.unset", "未设置");

  return (
    <PageNavBar title={t("title", "账号与安全")} safeArea>
      <CellGroup>
        <DelicateCell
          title={t("login_username", "登录用户名")}
          value={username || unset}
          valueSelectable={Boolean(username)}
          onTap={() => loginUsernameEdit(username)}
        />
        <DelicateCell
          title={t("login_email", "登录邮箱")}
          value={email || unset}
          onTap={() => nav.push("/home/profile/setting/security/loginEmailUpdate")}
        />
        <DelicateCell
          title={t("login_phone", "登录手机号")}
          value={phone || unset}
          onTap={() => nav.push("/home/profile/setting/security/loginPhoneUpdate")}
        />
      </CellGroup>
      <CellGroup>
        <DelicateCell
          title={t("change_password", "修改密码")}
          onTap={() => nav.push("/home/profile/setting/security/passwordReset")}
        />
        <ListCell
          title={t("two_factor_auth", "两步验证")}
          onTap={() => nav.push("/home/profile/setting/security/twoFactorAuth")}
        />
      </CellGroup>
      <CellGroup>
        <ListCell
          title={t("my_login_device", "我的登录设备")}
          onTap={() => nav.push("/home/profile/setting/security/loginDevice")}
        />
      </CellGroup>
    </PageNavBar>
  );
}

/**
 * How long a check may take before the cell shows that it is waiting. An answer after 120 ms shows
 * no icon; one after 900 ms shows it for about 600 ms.
 */
const SLOW_MS = 300;

/** Opens what it leads to once the server is sure enough that it's me. */
function DelicateCell({ onTap, ...cell }: ListCellProps & { readonly onTap: () => void }) {
  // The page this cell stands on, to be compared with the top page once the check is over.
  const entry = useEntry();
  const [isSlow, setSlow] = useState(false);

  const check = async () => {
    const slow = setTimeout(() => setSlow(true), SLOW_MS);
    const { ok } = await perform(new TwoFactorCheckAction());
    // The timer is stopped before the flag is reset. If it were left running, a quick answer would
    // be followed by a loading icon that nothing takes away.
    clearTimeout(slow);
    setSlow(false);
    // A failed check opens nothing, and neither does a late one: by then the tap's target would
    // cover a page the member has since moved to.
    if (ok && nav.topPage === entry) onTap(); // unless the member has gone on meanwhile
  };
  // Spread after the cell's own props, so it replaces the value only while the check is slow.
  const waiting = { value: <LoadingIcon size={scaledFontSize(16)} />, valueSelectable: false };
  // onTap comes last because the check has to stand in front of the caller's action, which was
  // taken out of the props above. valueMaxLines comes first, so a caller can override it.
  return <ListCell valueMaxLines={3} {...cell} {...(isSlow && waiting)} onTap={check} />;
}
