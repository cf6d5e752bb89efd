/** The few pages that the app opens in its web view. */
import type { ServerResponse } from "node:http";

/**
 * Serves small static HTML pages from a table of texts, keyed first by language and then by page
 * name. answerPage takes both keys from the path, looks them up and has html put the title and
 * paragraphs found into one template. The table decides which pages exist: a new entry can be
 * reached under /legal/ without further code. A path that leads to no entry leaves the response
 * untouched, so the caller can still answer it.
 */
const texts = {
  zh: {
    terms: {
      title: "服务协议",
      paragraphs: [
        "这是一台用于开发和演示的本地服务器，由运行它的人自行使用，不提供任何形式的服务承诺。",
        "服务器中的组织、成员和消息均为虚构。你可以随意发送内容，但请勿填写真实的密码或敏感信息。",
        "正式部署时，请由所在组织在此处提供自己的服务协议。",
      ],
    },
    privacy: {
      title: "隐私政策",
      paragraphs: [
        "你发送的消息、资料和设备信息只保存在这台计算机的内存中，文件保存在临时目录中；服务器停止后全部删除。",
        "服务器不会把任何内容发送到其他地方。",
        "正式部署时，请由所在组织在此处提供自己的隐私政策。",
      ],
    },
    "privacy-checklist": {
      title: "个人信息收集清单",
      paragraphs: [
        "账号：姓名、手机号和邮箱，用于登录。设备：型号和系统版本，用于在“我的登录设备”中显示。",
        "内容：你发送的消息和文件，用于送达收件人。服务器停止后全部删除。",
      ],
    },
    "open-source-statement-mobile": {
      title: "开源组件声明",
      paragraphs: [
        "正式部署时，请在此处列出应用所用的开源组件及其许可证。本地服务器的版本见 package.json。",
      ],
    },
    product: {
      title: "产品网站",
      paragraphs: [
        "这是本地演示服务器。正式部署时，产品网站在此处提供帮助、更新日志和最新客户端。",
      ],
    },
    contact: {
      title: "联系我们",
      paragraphs: ["这是本地演示服务器，没有客服。如需举报或反馈，请联系运行它的人。"],
    },
  },
  "zh-hant": {
    terms: {
      title: "服務協議",
      paragraphs: [
        "這是一台用於開發和展示的本機伺服器，由執行它的人自行使用，不提供任何形式的服務承諾。",
        "伺服器中的組織、成員和訊息均為虛構。你可以隨意傳送內容，但請勿填寫真實的密碼或敏感資訊。",
        "正式部署時，請由所在組織在此處提供自己的服務協議。",
      ],
    },
    privacy: {
      title: "隱私政策",
      paragraphs: [
        "你傳送的訊息、資料和裝置資訊只保存在這台電腦的記憶體中，檔案保存在暫存目錄中；伺服器停止後全部刪除。",
        "伺服器不會把任何內容傳送到其他地方。",
        "正式部署時，請由所在組織在此處提供自己的隱私政策。",
      ],
    },
    "privacy-checklist": {
      title: "個人資訊收集清單",
      paragraphs: [
        "帳號：姓名、手機號碼和電子郵件，用於登入。裝置：型號和系統版本，用於在「我的登入裝置」中顯示。",
        "內容：你傳送的訊息和檔案，用於送達收件人。伺服器停止後全部刪除。",
      ],
    },
    "open-source-statement-mobile": {
      title: "開源元件聲明",
      paragraphs: [
        "正式部署時，請在此處列出應用程式所用的開源元件及其授權。本機伺服器的版本見 package.json。",
      ],
    },
    product: {
      title: "產品網站",
      paragraphs: [
        "這是本機展示伺服器。正式部署時，產品網站在此處提供說明、更新日誌和最新客戶端。",
      ],
    },
    contact: {
      title: "聯絡我們",
      paragraphs: ["這是本機展示伺服器，沒有客服。如需檢舉或回饋，請聯絡執行它的人。"],
    },
  },
  en: {
    terms: {
      title: "Terms of Service",
      paragraphs: [
        "This is a local server for development and demonstration. Whoever runs it uses it on their own; no service is promised.",
        "The organisation, its members and their messages are made up. Send what you like, but enter no real passwords and nothing sensitive.",
        "An organisation that runs its own server puts its terms of service here.",
      ],
    },
    privacy: {
      title: "Privacy Policy",
      paragraphs: [
        "Your messages, profile and device information stay in the memory of this computer, and files in a temporary folder; all of it is gone when the server stops.",
        "The server sends nothing anywhere else.",
        "An organisation that runs its own server puts its privacy policy here.",
      ],
    },
    "privacy-checklist": {
      title: "Personal data we collect",
      paragraphs: [
        "Your account: name, phone number and email address, to sign you in. Your device: its model and system, to show it among your devices.",
        "What you send: messages and files, to deliver them. All of it is gone when the server stops.",
      ],
    },
    "open-source-statement-mobile": {
      title: "Open-source notices",
      paragraphs: [
        "A release lists here what open-source software the app uses, with the licences. For this local server see package.json.",
      ],
    },
    product: {
      title: "Product website",
      paragraphs: [
        "This is a local demonstration server. The product's website has its help, its news and the latest app here.",
      ],
    },
    contact: {
      title: "Contact",
      paragraphs: [
        "This is a local demonstration server without a help desk. To report something, ask whoever runs it.",
      ],
    },
  },
};

type Language = keyof typeof texts;
/**
 * Taken from the English texts, so the lookup in answerPage compiles only while the other
 * languages have these pages too. A page added to English must be added to all of them.
 */
type Page = keyof (typeof texts)["en"];

/**
 * Captures language and page name, with one optional slash at the end: "/legal/en/terms/" gives
 * "en" and "terms".
 */
const legalPath = /^\/legal\/([\w-]+)\/([\w-]+)\/?$/;
/**
 * Matches "/", "/download" and whatever starts with "/docs/", but neither "/docs" nor
 * "/download/".
 */
const productPath = /^\/(?:docs\/.*|download)?$/;

/** "/legal/zh/terms" and its kin, "/contact", and the product's website; false for other paths. */
export function answerPage(path: string, response: ServerResponse): boolean {
  // Without a match the empty array lets both defaults apply, so pages outside /legal/ come in
  // Chinese.
  const [, language = "zh", document = ""] = legalPath.exec(path) ?? [];
  // The product paths go first because they aren't names in the table. "/legal/zh-hant/privacy"
  // then yields "privacy" from its document, while "/contact" has none and yields "contact" from
  // the path without its slash.
  const name = productPath.test(path) ? "product" : document || path.slice(1);
  // Own keys only: a plain lookup of a word like "constructor" would find what objects inherit,
  // and the casts below would hide that from the compiler.
  const pages = Object.hasOwn(texts, language) ? texts[language as Language] : undefined;
  if (!pages || !Object.hasOwn(pages, name)) return false;
  // The texts are largely Chinese, so the charset has to be named. The status stays at Node's
  // default of 200.
  response.setHeader("Content-Type", "text/html; charset=utf-8");
  response.end(html(language as Language, pages[name as Page]));
  return true;
}

/**
 * Puts the texts in as they stand, without escaping, so a "<" or "&" meant literally has to be
 * written as an entity in the table. The language keys double as values of the lang attribute and
 * must therefore be valid language tags.
 */
function html(language: Language, { title, paragraphs }: { title: string; paragraphs: string[] }) {
  return `<!doctype html>
<html lang="${language}">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<meta name="color-scheme" content="light dark">
<title>${title}</title>
<style>
  body { max-width: 36rem; margin: 0 auto; padding: 1.5rem; font: 1rem/1.7 system-ui, sans-serif }
  h1 { font-size: 1.4rem }
</style>
<h1>${title}</h1>
${paragraphs.map((text) => `<p>${text}</p>`).join("\n")}
</html>
`;
}
