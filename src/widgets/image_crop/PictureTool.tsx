import { type ReactNode, useState } from "react";
import { logInfo } from "~/base/log";
import { showErrorToast } from "~/base/toast";
import { type IconAction, IconButton } from "~/common/IconButton";
import { iconCheck, iconClose } from "~/common/icons";
import { LoadingIcon } from "~/common/LoadingIcon";
import { useTranslation } from "~/common/useTranslation";
import { DarkPage } from "~/widgets/page_frame/DarkPageFrame";
import styles from "./PictureTool.module.css";

interface PictureToolProps {
  readonly children: ReactNode;
  /** `PictureToolButton`s in the middle of the bar. */
  readonly buttons: ReactNode;
  /** More of what belongs to the tool, above the bar. */
  readonly above?: ReactNode;
  readonly onClose: () => void;
  /** Absent while there is nothing to confirm. When it fails, the member can try again. */
  readonly onConfirm?: () => Promise<void>;
}

/** A page for something that changes a picture, above the bar that ends it. */
export function PictureTool(props: PictureToolProps) {
  const { children, buttons, above, onClose, onConfirm } = props;
  const { t } = useTranslation("widgets.picture_tool");
  const [isBusy, setBusy] = useState(false);
  const confirm = async () => {
    setBusy(true);
    try {
      await onConfirm?.();
    } catch (error) {
      logInfo(`a picture can't be changed: ${error}`);
      showErrorToast(t("failed", "图片处理失败"));
    }
    setBusy(false);
  };
  return (
    <DarkPage>
      <div className={styles.tool} inert={isBusy}>
        {children}
        <footer className={styles.foot}>
          {above}
          <div className={styles.bar}>
            <PictureToolButton icon={iconClose} label={t("common.close", "关闭")} onTap={onClose} />
            <div className={styles.buttons}>{buttons}</div>
            {isBusy ? (
              <span className={styles.button}>
                <LoadingIcon />
              </span>
            ) : (
              <PictureToolButton
                icon={iconCheck}
                label={t("common.confirm", "确定")}
                disabled={!onConfirm}
                onTap={confirm}
              />
            )}
          </div>
        </footer>
      </div>
    </DarkPage>
  );
}

export function PictureToolButton(props: IconAction) {
  return <IconButton {...props} className={styles.button} />;
}
