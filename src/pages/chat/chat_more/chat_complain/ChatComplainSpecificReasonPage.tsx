/*
 * Offers the kinds of the reason that was set on the page before, and writes the tapped kind into
 * the complaint. Both the reason and the list of options come from the store, so this page loads
 * nothing itself.
 */
import { ChatComplainUpdateAction } from "~/actions/messages/chat_complain";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { emit } from "~/store/store";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { complaintOpen } from "./ChatComplainReasonPage";

/** A reason has several kinds. Only with one of them the complaint gets it. */
export function ChatComplainSpecificReasonPage({ chatId }: { chatId: string }) {
  const { t } = useTranslation("pages.chat.chat_more.chat_complain_specific_reason");
  const { currentComplainReason: complainReason = "", chatComplainOptionList = [] } =
    useStoreSelector((state) => state.uiMessagePage.sidebar) ?? {};
  // Without a match, as when no reason was set, the option is undefined and the group stays empty.
  const option = chatComplainOptionList.find((each) => each.complainReason === complainReason);
  const choose = (complainSpecificReason: string) => {
    // Reason and kind go in one patch, so the complaint doesn't get one without the other.
    const patch = { complainReason, complainSpecificReason };
    emit(new ChatComplainUpdateAction({ patch }));
    complaintOpen(chatId);
  };
  return (
    <PageNavBar title={t("title", "选择具体原因")} safeArea>
      <CellGroup>
        {option?.complainSpecificReasonList.map((reason) => (
          <ListCell key={reason} title={reason} onTap={() => choose(reason)} />
        ))}
      </CellGroup>
    </PageNavBar>
  );
}
