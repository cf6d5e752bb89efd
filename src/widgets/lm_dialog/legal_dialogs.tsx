/*
 * Puts legal documents before the user and reports the answer through `onAnswer`: true for
 * agreeing, false for disagreeing. The guide has a long text and its own buttons. The other
 * dialogs only pick a namespace and a sentence with links, and leave frame and buttons to
 * `AgreeOrLeaveDialog`. None of them closes itself or remembers the answer; that is up to whoever
 * passes `onAnswer`.
 */
import type { Translate } from "~/base/text";
import { useTranslation } from "~/common/useTranslation";
import { DialogButtons, DialogFrame } from "./DialogFrame";
import { LegalText, legalLink } from "./LegalText";
import styles from "./legal_dialogs.module.css";

export interface LegalDialogProps {
  readonly onAnswer: (agreed: boolean) => void;
}

/** The guide that a new user agrees to before anything else. */
export function SplashLegalAggrementDialog({ onAnswer }: LegalDialogProps) {
  const { t } = useTranslation("widgets.lm_dialog.splash_legal_aggrement_dialog");
  // Each "\n" starts a new paragraph below, so this fallback gives four: the introduction and
  // three numbered points. A translation has to keep the line breaks, and no two paragraphs may be
  // equal, since the text serves as the React key.
  const content = t(
    "content",
    "{{appName}}是一个企业管理与协作平台，所有数据均存储在私有化企业内部，安全不泄密。\n" +
      "1. 我们会遵循隐私政策收集、使用个人信息，但不会仅因同意本隐私政策而采取强制捆绑的方式收集信息。\n" +
      "2. 通讯录、精准地理位置、摄像头(相机)、麦克风、相册(存储)、日历权限均不会默认开启，只有经过明示授权才会在实现功能或服务时使用，不会在功能或服务不需要时通过你授权的权限收集信息。\n" +
      "3. 你所在的组织可能会基于管理与协作需要，处理你的必要个人信息。",
  );
  // These are drawn here rather than with `DialogButtons` because the line with the links to the
  // documents belongs to the same block, above both answers.
  const buttons = (
    <div className={styles.buttons}>
      <LegalText
        // The documents stand the other way round than their names in the text.
        text={t("tips", "你可以查看完整版{{terms}}和{{privacy}}", {
          variables: { terms: legalLink.privacy, privacy: legalLink.terms },
        })}
      />
      <button type="button" className={styles.agree} onClick={() => onAnswer(true)}>
        {t("common.agree", "同意")}
      </button>
      <button type="button" className={styles.disagree} onClick={() => onAnswer(false)}>
        {t("common.disagree", "不同意")}
      </button>
    </div>
  );
  return (
    <DialogFrame title={t("title", "用户隐私保护指引")} buttons={buttons}>
      <div className={styles.guide}>
        {content.split("\n").map((paragraph) => (
          <p key={paragraph}>{paragraph}</p>
        ))}
      </div>
    </DialogFrame>
  );
}

/** The second chance of someone who disagreed. */
export function SplashLegalAggrementConfirmDialog({ onAnswer }: LegalDialogProps) {
  const { t } = useTranslation("widgets.lm_dialog.splash_legal_aggrement_confirm_dialog");
  // `legalLink` fills in both names, which `LegalText` then gets as part of one string.
  const tips = t(
    "tips",
    "您只有阅读并同意{{terms}}和{{privacy}}后，才可以继续使用{{appName}}及其相关服务。",
    { variables: legalLink },
  );
  return <AgreeOrLeaveDialog t={t} tips={tips} onAnswer={onAnswer} />;
}

export function LegalTermsUpdateDialog({ onAnswer }: LegalDialogProps) {
  const { t } = useTranslation("widgets.lm_dialog.legal_terms_update_dialog");
  const tips = t(
    "tips",
    "{{terms}}有更新，您只有阅读并同意新的{{terms}}后，才可以继续使用{{appName}}及其相关服务。",
    { variables: legalLink },
  );
  return <AgreeOrLeaveDialog t={t} tips={tips} onAnswer={onAnswer} />;
}

export function LegalPrivacyUpdateDialog({ onAnswer }: LegalDialogProps) {
  const { t } = useTranslation("widgets.lm_dialog.legal_privacy_update_dialog");
  // `legalLink` carries the terms as well, though this sentence names only the privacy policy,
  // twice.
  const tips = t(
    "tips",
    "{{privacy}}有更新，您只有阅读并同意新的{{privacy}}后，才可以继续使用{{appName}}及其相关服务。",
    { variables: legalLink },
  );
  // Only this dialog hands `LegalText` a label of its own for the privacy policy; the others leave
  // `privacyLabel` undefined.
  const privacyLabel = t("legal_privacy", "《隐私政策》");
  return <AgreeOrLeaveDialog t={t} tips={tips} privacyLabel={privacyLabel} onAnswer={onAnswer} />;
}

interface AgreeOrLeaveDialogProps extends LegalDialogProps {
  /**
   * The caller's translator, bound to the caller's namespace: "title", "agree" and "disagree" are
   * looked up there, so each dialog can word them differently.
   */
  readonly t: Translate;
  readonly tips: string;
  readonly privacyLabel?: string;
}

function AgreeOrLeaveDialog({ t, tips, privacyLabel, onAnswer }: AgreeOrLeaveDialogProps) {
  const disagree = t("disagree", "不同意并退出");
  const agree = t("agree", "同意并继续");
  const buttons = (
    <DialogButtons
      buttons={[
        { label: disagree, tone: "quiet", onTap: () => onAnswer(false) },
        { label: agree, tone: "primary", onTap: () => onAnswer(true) },
      ]}
    />
  );
  return (
    <DialogFrame title={t("title", "温馨提示")} buttons={buttons}>
      <LegalText text={tips} privacyLabel={privacyLabel} />
    </DialogFrame>
  );
}
