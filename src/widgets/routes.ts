/*
 * Maps paths under "/media" and "/common" to their pages. Each entry gives `page` a function with
 * a dynamic import, so the page's module isn't loaded until that function is called. With it goes
 * the name that ends the module's path and, for some, "rise" or "fade".
 */
import { page } from "~/widgets/navigator/route";

/**
 * The import paths are relative to this folder, so a page that moves needs its entry changed.
 */
export const sharedRoutes = {
  "/media/picker": page(() => import("./media_picker/MediaPickerPage"), "MediaPickerPage", "rise"),
  "/media/picker/preview": page(
    () => import("./media_picker/MediaPreviewPage"),
    "MediaPreviewPage",
    "fade",
  ),
  "/common/chat_selector": page(
    () => import("./lm_chat_selector/ChatSelectorPage"),
    "ChatSelectorPage",
    "rise",
  ),
  "/common/chat_selector/selected": page(
    () => import("./lm_chat_selector/ChatSelectorSelectedPage"),
    "ChatSelectorSelectedPage",
  ),
  "/common/recipients": page(
    () => import("./lm_message_confirm_dialog/RecipientsPage"),
    "RecipientsPage",
  ),
  "/common/webview": page(() => import("./lm_webview/LmWebViewPage"), "LmWebViewPage"),
  "/common/text_edit": page(() => import("./lm_text_edit_page/LmTextEditPage"), "LmTextEditPage"),
  "/media/camera": page(() => import("./camera/CameraCapturePage"), "CameraCapturePage", "rise"),
  "/media/confirm": page(
    () => import("./photo_confirm/PhotoConfirmPage"),
    "PhotoConfirmPage",
    "fade",
  ),
  "/media/crop": page(() => import("./image_crop/ImageCropPage"), "ImageCropPage", "fade"),
  "/media/edit": page(() => import("./image_editor/LmImageEditor"), "LmImageEditor", "fade"),
};
