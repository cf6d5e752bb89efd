/*
 * Searches one chat and shows the hits as rows or, for media, as a grid. The kind, the trimmed
 * text and the filter go into a MsgSearchAction for each page, and they are also the dependencies
 * of the paged loader. The text belongs to the caller, while the filter lives here and is replaced
 * whole by SearchFilterBar.
 */
import { useState } from "react";
import { MsgSearchAction, type MsgsWanted } from "~/actions/messages/msg_search";
import { usePagedLoader } from "~/common/usePagedLoader";
import { useTranslation } from "~/common/useTranslation";
import * as dto from "~/dto";
import { PagedList } from "~/widgets/PagedList";
import { SearchBar } from "~/widgets/SearchBar";
import { FileSearchResultItem } from "./FileSearchResultItem";
import { MediaSearchGrid } from "./MediaSearchGrid";
import styles from "./MsgSearchContent.module.css";
import { MsgSearchResultItem } from "./MsgSearchResultItem";
import { type ChatSearchFilter, SearchFilterBar } from "./SearchFilterBar";

interface MsgSearchContentProps {
  readonly chatId: string;
  /** What is shown: any messages once they are looked for, else all of a kind. */
  readonly kind: "message" | "file" | "media" | "pin";
  readonly search: string;
  readonly onSearch: (search: string) => void;
}

/**
 * What a kind adds to the request. The Record type makes the compiler ask for an entry here when a
 * kind is added to the props.
 */
const kinds: Readonly<Record<MsgSearchContentProps["kind"], Partial<MsgsWanted>>> = {
  message: {},
  file: { msgTypeList: [dto.MsgType.FILE] },
  media: { onlyImageOrVideo: true },
  pin: { isPin: true },
};

/** Finds messages of one chat. */
export function MsgSearchContent({ chatId, kind, search, onSearch }: MsgSearchContentProps) {
  const { t } = useTranslation("pages.chat.widgets.msg_search_content");
  // No senders and no time, which isFiltered below takes for no filter at all.
  const [filter, setFilter] = useState<ChatSearchFilter>({ senderIdList: [] });
  // Pictures are looked for without a field, so a text from another tab would narrow them unseen.
  const words = kind === "media" ? "" : search.trim();
  const isFiltered = filter.senderIdList.length > 0 || filter.time !== undefined;
  // Files, media and pins are listed with nothing typed, while messages wait for words or a
  // filter. A text of spaces alone is trimmed to nothing and doesn't start a search. While this is
  // false the loader gets no load function.
  const isOn = kind !== "message" || words !== "" || isFiltered;
  const found = usePagedLoader(
    {
      load: isOn
        ? (skip) =>
            new MsgSearchAction({
              ...kinds[kind],
              ...filter,
              chatIdList: [chatId],
              search: words,
              skip,
            })
        : undefined,
      keyOf: ({ msg }) => msg.msgId,
      typingPauseMs: 300,
    },
    [chatId, kind, words, filter],
  );
  return (
    <>
      {kind !== "media" && (
        <div className={styles.search}>
          <SearchBar value={search} placeholder={t("common.search", "搜索")} onChanged={onSearch} />
        </div>
      )}
      {kind !== "pin" && <SearchFilterBar chatId={chatId} filter={filter} onChange={setFilter} />}
      {kind === "media" ? (
        <MediaSearchGrid list={found} />
      ) : (
        <PagedList
          list={found}
          prompt={t("search_chat_msg", "请在上方填写搜索条件")}
          emptyText={t("empty_hint", "未找到匹配结果")}
        >
          {(each) =>
            kind === "file" ? (
              <FileSearchResultItem found={each} />
            ) : (
              <MsgSearchResultItem found={each} />
            )
          }
        </PagedList>
      )}
    </>
  );
}
