/*
 * Lets a member pick the reason for a complaint from a list of options. On a fresh complaint the
 * list is loaded for the chat; when one is being written already, the list in the store is used
 * again. A tapped reason that has kinds goes to the store and on to the page of kinds, while one
 * without kinds is written into the complaint at once.
 */
import {
  ChatComplainOptionListLoadAction,
  ChatComplainReasonSetAction,
  ChatComplainUpdateAction,
} from "~/actions/messages/chat_complain";
import { nav } from "~/base/nav";
import { useLoaded } from "~/common/useLoaded";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import type * as dto from "~/dto";
import { emit } from "~/store/store";
import { AwaitedView } from "~/widgets/AwaitedView";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { ListCell } from "~/widgets/cell/ListCell";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { ComplainAntiFraudHint } from "./ComplainAntiFraudHint";

interface ComplainReasonProps {
  readonly chatId: string;
  /** The complaint is being written already, and gets another reason. */
  readonly fromSubmit?: boolean;
}

/** What the complaint is about. It begins here. */
export function ChatComplainReasonPage({ chatId, fromSubmit = false }: ComplainReasonProps) {
  const { t } = useTranslation("pages.chat.chat_more.chat_complain_reason");
  const known = useStoreSelector((state) => state.uiMessagePage.sidebar.chatComplainOptionList);
  // With no load function nothing is fetched, so a change of reason relies on the list that the
  // store holds.
  const { value: loaded, failure } = useLoaded(
    { load: fromSubmit ? undefined : () => new ChatComplainOptionListLoadAction({ chatId }) },
    [chatId, fromSubmit],
  );
  const options = fromSubmit ? known : loaded;
  const choose = ({ complainReason, complainSpecificReasonList }: dto.ChatComplainOption) => {
    if (complainSpecificReasonList.length > 0) {
      emit(new ChatComplainReasonSetAction({ reason: complainReason }));
      nav.push("/chat/complain/specificReason", { chatId });
    } else {
      // The empty kind goes along so that one chosen earlier for another reason doesn't stay in
      // the complaint.
      const patch = { complainReason, complainSpecificReason: "" };
      emit(new ChatComplainUpdateAction({ patch }));
      complaintOpen(chatId);
    }
  };
  return (
    <PageNavBar title={t("title", "选择投诉理由")} safeArea>
      <ComplainAntiFraudHint />
      {options ? (
        <CellGroup>
          {options.map((option) => (
            <ListCell
              key={option.complainReason}
              title={option.complainReason}
              onTap={() => choose(option)}
            />
          ))}
        </CellGroup>
      ) : (
        <AwaitedView failure={failure} />
      )}
    </PageNavBar>
  );
}

/** Goes on to the complaint, or back to the one that is being written. */
export function complaintOpen(chatId: string): void {
  // Popping drops the reason pages above the complaint. A push here would put a second complaint
  // on the stack.
  if (nav.find("/chat/complain")) nav.popUntil("/chat/complain");
  else nav.push("/chat/complain", { chatId });
}
