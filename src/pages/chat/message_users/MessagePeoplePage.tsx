import { useTranslation } from "~/common/useTranslation";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { MessageMemberList } from "./MessageMemberList";

interface MessagePeoplePageProps {
  readonly chatId: string;
  readonly userIds: readonly string[];
}

/** Everybody whom a notice is about, when they are too many to name there. */
export function MessagePeoplePage({ chatId, userIds }: MessagePeoplePageProps) {
  const { t } = useTranslation("pages.chat.message_people");
  const count = userIds.length;
  return (
    <PageNavBar title={t("title", "共{{count}}人", { count })} background="var(--lm-color-bg-1)">
      <MessageMemberList chatId={chatId} userIds={userIds} count={count} />
    </PageNavBar>
  );
}
