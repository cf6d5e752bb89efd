/** The few pages that the app opens in its web view. */
import type { ServerResponse } from "node:http";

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
    contact: {
      title: "Contact",
      paragraphs: [
        "This is a local demonstration server without a help desk. To report something, ask whoever runs it.",
      ],
    },
  },
};

type Language = keyof typeof texts;
type Page = keyof (typeof texts)["en"];

/** "/legal/zh/terms", "/legal/en/privacy" and so on, and "/contact"; false for other paths. */
export function answerPage(path: string, response: ServerResponse): boolean {
  const pattern = /^\/(?:legal\/(zh|zh-hant|en)\/(terms|privacy)|(contact))\/?$/i;
  const [found, language = "zh", document, contact] = pattern.exec(path) ?? [];
  if (!found) return false;
  const page = (document ?? contact ?? "").toLowerCase() as Page;
  const tag = language.toLowerCase() as Language;
  response.setHeader("Content-Type", "text/html; charset=utf-8");
  response.end(html(tag, texts[tag][page]));
  return true;
}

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
