/*
 * Keeps the current history together with the picture read for it, and picks the view by the
 * current step: the tools when none is open, a brush when the step has a drawing, otherwise the
 * crop view. The file is first awaited as a picture, and from then on each change of history goes
 * through show. Finishing hands over the source file of the step with the size of its picture.
 */
import { useCallback, useState } from "react";
import { type ImageCopy, imageCut } from "~/transfer";
import { AwaitedPicture, workingCopy } from "~/widgets/image_crop/AwaitedPicture";
import { ImageCropView } from "~/widgets/image_crop/ImageCropView";
import { useBackRule } from "~/widgets/navigator/entry";
import { BrushTool } from "./BrushTool";
import { EditorHistory } from "./EditorHistory";
import { EditorView } from "./EditorView";
import { editorSendSheet } from "./editor_send";
import type { EditedPicture } from "./image_edit";

interface LmImageEditorProps {
  readonly file: File;
  /** What comes of it is saved or forwarded before the editor closes. */
  readonly sendMode?: boolean;
  readonly answer: (edited: EditedPicture) => void;
}

/** A picture to draw on, to cut, and to hide parts of. */
export function LmImageEditor({ file, sendMode = false, answer }: LmImageEditorProps) {
  // In send mode a sheet that is closed without a choice, or a save that fails, gives false:
  // answer isn't called, and the editor keeps its history.
  const finish = async (edited: EditedPicture) => {
    if (!sendMode || (await editorSendSheet(edited.file))) answer(edited);
  };
  return (
    <AwaitedPicture file={file}>
      {(picture) => <Editor file={file} picture={picture} onDone={finish} />}
    </AwaitedPicture>
  );
}

interface EditorProps {
  readonly file: File;
  readonly picture: ImageCopy;
  readonly onDone: (edited: EditedPicture) => Promise<void>;
}

function Editor({ file, picture: first, onDone }: EditorProps) {
  // Both sit in one object so that they change in one update. Its identity also tells show whether
  // something else has come up since.
  const [shown, setShown] = useState({ history: EditorHistory.of(file), picture: first });
  const { history, picture } = shown;
  const { step } = history;
  /** Once its picture is here, so that nothing flickers. Whoever has gone on by then stays where they are. */
  const show = useCallback(
    async (next: EditorHistory) => {
      // Files are compared by identity. The same source keeps the bitmap that is already here, and
      // only another one is read.
      const isSame = next.step.source === shown.history.step.source;
      const picture = isSame ? shown.picture : await workingCopy(next.step.source);
      // When two calls start from the same object, the first to end replaces it. The second then
      // finds that now is no longer shown, and changes nothing.
      setShown((now) => (now === shown ? { history: next, picture } : now));
    },
    [shown],
  );
  // Closing a tool without confirming is an undo of the step that opened it.
  const leave = useCallback(() => void show(history.undone()), [show, history]);
  const apply = (edited: File) => show(history.applied(edited));
  useBackRule(step.tool && leave);

  if (!step.tool) {
    return (
      <EditorView
        key={history.index}
        history={history}
        picture={picture}
        onHistory={show}
        onDone={() => onDone({ file: step.source, width: picture.width, height: picture.height })}
      />
    );
  }
  return step.drawing ? (
    <BrushTool
      key={history.index}
      picture={picture}
      drawing={step.drawing}
      isMosaic={step.tool === "mosaic"}
      onClose={leave}
      onConfirm={apply}
    />
  ) : (
    <ImageCropView
      key={history.index}
      picture={picture}
      onClose={leave}
      onConfirm={async (cut) => apply(await imageCut(step.source, cut))}
    />
  );
}
