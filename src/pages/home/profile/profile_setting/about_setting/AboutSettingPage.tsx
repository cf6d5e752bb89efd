/*
 * Shows the product with its version, the organisation the app is connected to, and links to read
 * more. The store gives the organisation and the backend address; from these and the address
 * helpers two lists of pairs are built on each render. The first list becomes cells with a value
 * to select and copy, the second becomes cells that open their address in a web view. The
 * organisation's code and name also go into the address for reports.
 */
import { clientVersion } from "~/api";
import { appName } from "~/base/text";
import { contactUrl, legalUrl, registration, websiteUrl } from "~/base/website";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { getOrg } from "~/store/entries/lookup";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { openWebView } from "~/widgets/lm_webview/open_web_view";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import logo from "../../../../../../assets/brand/logo.svg";
import styles from "./AboutSettingPage.module.css";

/** What this app is, to which organisation it is connected, and what there is to read about it. */
export function AboutSettingPage() {
  const { t } = useTranslation("pages.home.profile.profile_setting.about_setting");
  // Reads the organisation stored under the id "0". If there is none, or it has no orgBase, the
  // empty object takes its place and both fields become "", so the page can still be drawn. The
  // defaults stand in for undefined, not for null.
  const { orgName = "", orgCode = "" } =
    useStoreSelector((state) => getOrg(state, "0")?.orgBase) ?? {};
  const backendUrl = useStoreSelector(({ appInfo }) => appInfo.backendUrl) ?? "";
  // Each title is also the React key of its cell, so the titles within one list must differ in
  // each language.
  const organisation = [
    [t("title.org", "客户名称"), orgName],
    [t("title.org_code", "客户编号"), orgCode],
    [t("title.backend_url", "组织域名"), backendUrl],
  ];
  // Pairs of title and address. With "as const" each pair is a tuple, so taking it apart below
  // surely gives both parts. The report address is built from the values of this render, so it
  // carries empty strings as long as no organisation is there.
  const pages = [
    [t("get_latest_client", "获取最新客户端"), websiteUrl("/download")],
    [t("website", "官方网站"), websiteUrl()],
    [t("user_guide", "用户指南"), websiteUrl("/docs/user/get-started/quick-start")],
    [t("update_log", "更新日志"), websiteUrl("/docs/blog/client-updates/latest")],
    [t("common.legal.terms", "服务协议"), legalUrl("terms")],
    [t("common.legal.privacy", "隐私政策"), legalUrl("privacy")],
    [
      t("common.legal.open_source_component_declaration", "开源组件声明"),
      legalUrl("open-source-statement-mobile"),
    ],
    [t("report", "投诉举报"), contactUrl("report", { orgCode, orgName })],
  ] as const;
  // The logo has an empty alt because the app's name stands as text right below it, and a screen
  // reader would otherwise read it twice.
  return (
    <PageNavBar title={t("title", "关于{{appName}}")} safeArea>
      <div className={styles.product}>
        <img className={styles.logo} src={logo} alt="" />
        <p className={styles.name}>{`${appName}  ${clientVersion}`}</p>
      </div>
      <p className={styles.statement}>
        {t(
          "title.description",
          "{{appName}}是一个私有化内部办公平台，您的任何数据的存储、传输与处理都在客户提供的服务器上进行，{{appName}}公司不提供服务器，也不存储、传输和处理您的任何数据。",
        )}
      </p>
      <CellGroup>
        {organisation.map(([title, value]) => (
          <ListCell key={title} title={title} value={value} valueMaxLines={3} valueSelectable />
        ))}
        {pages.map(([title, url]) => (
          <ListCell key={title} title={title} onTap={() => openWebView(url)} />
        ))}
      </CellGroup>
      <button
        type="button"
        className={styles.registration}
        onClick={() => openWebView(registration.url)}
      >
        {`${t("icp_beian", "ICP备案号")}: ${registration.number}`}
      </button>
    </PageNavBar>
  );
}
