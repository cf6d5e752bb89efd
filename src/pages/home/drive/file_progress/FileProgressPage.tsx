/*
 * Shows uploads and downloads as one virtual list under a title bar. The store gives only ids and
 * keys, from which rowsOf builds a flat run of rows, and each transfer row looks up its own entry.
 * The titles read their counts from the store themselves, while the closing lines are told whether
 * their part is empty.
 */
import { type ReactNode, useCallback, useMemo } from "react";
import { useStoreSelector } from "~/common/useStoreSelector";
import { useTranslation } from "~/common/useTranslation";
import { driveDownloadKeys, driveTransferCounts } from "~/store/drive/drive_transfers";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { VirtualList } from "~/widgets/row_list/VirtualList";
import { DownloadItem } from "./DownloadItem";
import styles from "./FileProgressPage.module.css";
import { UploadItem } from "./UploadItem";

/** What goes into the drive and comes out of it, since the app began. */
export function FileProgressPage() {
  const { t } = useTranslation("pages.home.drive.file_progress_page");
  const uploadIds = useStoreSelector((state) => state.drive.uploadIdList);
  const downloadKeys = useStoreSelector(driveDownloadKeys);
  // Rows and keyOf stay the same until one of the two lists changes. Progress isn't among the
  // dependencies, because the row components read it for themselves.
  const rows = useMemo(
    () => rowsOf(uploadIds ?? [], downloadKeys ?? []),
    [uploadIds, downloadKeys],
  );
  // An index past the end has no row, so the index itself serves as its key.
  const keyOf = useCallback((index: number) => rows[index]?.key ?? index, [rows]);
  return (
    <PageNavBar title={t("file_progress_list", "文件传输列表")}>
      <VirtualList count={rows.length} keyOf={keyOf} rowHeight={68}>
        {(index) => rows[index]?.view}
      </VirtualList>
    </PageNavBar>
  );
}

interface Row {
  /**
   * Must be unique in the whole list, across both parts. The prefix on uploads keeps an upload id
   * apart from an equal download key.
   */
  readonly key: string;
  readonly view: ReactNode;
}

/**
 * Four rows are there even when nothing moves: a title and an end for each part. With 2 uploads
 * and 1 download there are 7: title at 0, uploads at 1 and 2, end at 3, title at 4, download at 5,
 * end at 6.
 */
function rowsOf(uploadIds: readonly string[], downloadKeys: readonly string[]): readonly Row[] {
  return [
    { key: "uploads", view: <UploadsTitle /> },
    ...uploadIds.map((id) => ({ key: `upload:${id}`, view: <UploadItem uploadId={id} /> })),
    { key: "uploads end", view: <UploadsEnd isEmpty={uploadIds.length === 0} /> },
    { key: "downloads", view: <DownloadsTitle /> },
    ...downloadKeys.map((key) => ({ key, view: <DownloadItem downloadKey={key} /> })),
    { key: "downloads end", view: <DownloadsEnd isEmpty={downloadKeys.length === 0} /> },
  ];
}

/** A narrow one that no line breaks at. */
const space = "\u202f";

function UploadsTitle() {
  const { t } = useTranslation("pages.home.drive.file_progress_page");
  // The zeros cover a missing count, which then reads like an empty list: the bare title without
  // numbers.
  const { total = 0, successful = 0 } =
    useStoreSelector((state) => driveTransferCounts(state).upload) ?? {};
  // The space goes in as a variable because the translated text places it. With 2 of 5 done the
  // title ends in "( 2 / 5 )", with narrow spaces.
  const variables = { space, uploadSuccessCount: successful, uploadTotalCount: total };
  return (
    <h2 className={styles.title}>
      {total === 0
        ? t("upload_list", "上传列表")
        : t(
            "upload_list_with_count",
            "上传列表 ({{space}}{{uploadSuccessCount}}{{space}}/{{space}}{{uploadTotalCount}}{{space}})",
            { variables },
          )}
    </h2>
  );
}

function DownloadsTitle() {
  const { t } = useTranslation("pages.home.drive.file_progress_page");
  const { total = 0, successful = 0 } =
    useStoreSelector((state) => driveTransferCounts(state).download) ?? {};
  const variables = { space, downloadSuccessCount: successful, downloadTotalCount: total };
  return (
    <h2 className={styles.title}>
      {total === 0
        ? t("download_list", "下载列表")
        : t(
            "download_list_with_count",
            "下载列表 ({{space}}{{downloadSuccessCount}}{{space}}/{{space}}{{downloadTotalCount}}{{space}})",
            { variables },
          )}
    </h2>
  );
}

/**
 * Closes its part in either case, with the words for an empty list or the hint that only current
 * uploads are shown.
 */
function UploadsEnd({ isEmpty }: { isEmpty: boolean }) {
  const { t } = useTranslation("pages.home.drive.file_progress_page");
  return (
    <p className={isEmpty ? styles.empty : styles.tips}>
      {isEmpty
        ? t("upload_list.empty", "文件上传列表为空")
        : t("current_upload_missions_only", "- 仅展示本次上传任务 -")}
    </p>
  );
}

function DownloadsEnd({ isEmpty }: { isEmpty: boolean }) {
  const { t } = useTranslation("pages.home.drive.file_progress_page");
  return (
    <p className={isEmpty ? styles.empty : styles.tips}>
      {isEmpty
        ? t("download_list.empty", "文件下载列表为空")
        : t("current_download_missions_only", "- 仅展示本次下载任务 -")}
    </p>
  );
}
