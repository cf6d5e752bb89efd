/*
 * Shows the dark frame with sample buttons around a picture. One kept flag, true at first, sets
 * whether the bars are there, and a tap on the picture hands its opposite to `keep`.
 */
import { showInfoToast } from "~/base/toast";
import { iconMore, iconPhoneCamera, iconPopupMenuCopy } from "~/common/icons";
import { room } from "~/gallery/arrange";
import { Kept } from "~/gallery/Kept";
import { popupMenuShow } from "~/widgets/popup_menu/PopupMenu";
import { DarkButton, DarkPageFrame } from "./DarkPageFrame";

/**
 * Gives back a handler, so the toast comes at the tap and not while the buttons are drawn.
 */
const tell = (what: string) => () => showInfoToast(what);
/**
 * `DarkButton` passes its own element to `onTap`, which the menu needs as its first argument.
 */
const more = (button: HTMLElement) => popupMenuShow(button, [{ label: "保存图片" }]);

/** A tap on the white picture takes the bars away and brings them back. */
export const piece = room(
  <Kept initial={true}>
    {(barsVisible, keep) => (
      <DarkPageFrame
        barsVisible={barsVisible}
        actions={[{ icon: iconPhoneCamera, label: "切换至前置摄像头", onTap: tell("前置") }]}
        bottom={
          <>
            <DarkButton label="查看原图" onTap={tell("原图")} />
            <span>
              <DarkButton icon={iconPopupMenuCopy} label="复制" onTap={tell("复制")} />
              <DarkButton icon={iconMore} label="更多" onTap={more} />
            </span>
          </>
        }
      >
        <button
          type="button"
          aria-label="图片"
          style={{ flex: 1, background: "linear-gradient(90deg, white, transparent)" }}
          onClick={() => keep(!barsVisible)}
        />
      </DarkPageFrame>
    )}
  </Kept>,
);
