/*
 * Asks the member to agree to the access changes that a move brings, then performs the move. Each
 * node is a folding row with its changes and its final access. The move action is given the lists
 * that were on screen. If it comes back with other lists, they replace the shown ones and the
 * member has to confirm again; otherwise the outcome is told and, on success, answered to the
 * caller.
 */
import { useCallback, useState } from "react";
import { type AccessAfterMove, DriveNodesMoveAction } from "~/actions/drive/drive_move";
import { DriveNodeAccessGetAction } from "~/actions/drive/drive_nodes";
import { nav } from "~/base/nav";
import { showInfoToast } from "~/base/toast";
import { useLoaded } from "~/common/useLoaded";
import { useTranslation } from "~/common/useTranslation";
import { driveMoveTell } from "~/pages/home/drive/node_move";
import { driveNodeName } from "~/store/drive/drive_node";
import { perform } from "~/store/store";
import { DriveNodeIcon } from "~/widgets/drive_node/DriveNodeIcon";
import { FoldingPanel } from "~/widgets/FoldingPanel";
import { useEntry } from "~/widgets/navigator/entry";
import { PageNavBar } from "~/widgets/page_frame/PageNavBar";
import { VirtualList } from "~/widgets/row_list/VirtualList";
import { AccessCheckList } from "./AccessCheckList";

interface AccessChangeConfirmPageProps {
  /** The folder to which they are to go. */
  readonly driveParentNodeId: string;
  /**
   * Merely the first value of the state below; a later change of this prop doesn't alter what is
   * shown.
   */
  readonly accessAfterMove: readonly AccessAfterMove[];
  /** True once they have moved. */
  readonly answer: (isMoved: boolean) => void;
}

/** Shows who gets and loses access when folders and files move, which they do once the member agrees. */
export function AccessChangeConfirmPage(props: AccessChangeConfirmPageProps) {
  const { driveParentNodeId, accessAfterMove, answer } = props;
  const { t } = useTranslation("pages.home.drive.access_change_confirm_page");
  const entry = useEntry();
  const [shown, show] = useState(accessAfterMove);
  // Holds one id, so unfolding a row folds the one that was open.
  const [openId, setOpenId] = useState<string>();
  // With the folder come the records of groups that have access to it and are closed to the member.
  useLoaded(
    {
      load: driveParentNodeId
        ? () => new DriveNodeAccessGetAction({ driveNodeId: driveParentNodeId })
        : undefined,
    },
    [driveParentNodeId],
  );
  // Gives an empty key for an index past the end, which can be asked for when a new list is
  // shorter.
  const idAt = useCallback((index: number) => shown[index]?.node.driveNodeId ?? "", [shown]);

  const confirm = async () => {
    const nodes = shown.map(({ node }) => node);
    // Evaluated anew at each call, by the action as well as below, so it notices when the member
    // leaves during the move.
    const isWanted = () => nav.topPage === entry;
    // What is agreed to is exactly what is on screen, including lists that replaced the first
    // ones.
    const move = { nodes, driveParentNodeId, agreed: shown, isWanted };
    const outcome = await perform(new DriveNodesMoveAction(move));
    // A list that isn't empty means that consent is needed again. Nothing is answered then, and
    // the page stays open.
    if (outcome.value?.length) {
      if (!isWanted()) return;
      show(outcome.value);
      showInfoToast(t("changed_meanwhile", "权限刚刚有变化，请重新确认"));
    } else if (driveMoveTell(outcome)) answer(true);
  };
  return (
    <PageNavBar
      title={t("access_change_confirm", "权限变更确认")}
      background="var(--lm-color-bg-1)"
      actions={[{ label: t("common.confirm", "确定"), onTap: confirm }]}
    >
      <VirtualList count={shown.length} keyOf={idAt} rowHeight={72}>
        {(index) => {
          const { node, changes, final } = shown[index] as AccessAfterMove;
          const isOpen = openId === node.driveNodeId;
          return (
            <FoldingPanel
              icon={<DriveNodeIcon node={node} />}
              title={driveNodeName(node)}
              isOpen={isOpen}
              onTap={() => setOpenId(isOpen ? undefined : node.driveNodeId)}
            >
              <AccessCheckList changes={changes} final={final} />
            </FoldingPanel>
          );
        }}
      </VirtualList>
    </PageNavBar>
  );
}
