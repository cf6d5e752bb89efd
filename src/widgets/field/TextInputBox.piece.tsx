/*
 * Shows both forms of TextInputBox: without line limits it renders a one-line input, and with 3 to
 * 10 lines a textarea that begins empty.
 */
import { Kept } from "~/gallery/Kept";
import { longName } from "~/gallery/people";
import { TextInputBox } from "./TextInputBox";

export const piece = (
  <>
    <Kept initial={longName}>
      {(value, keep) => (
        <TextInputBox label="备注" placeholder="添加备注" value={value} onChanged={keep} />
      )}
    </Kept>
    <Kept initial="">
      {(value, keep) => (
        <TextInputBox
          label="描述"
          placeholder="添加描述"
          value={value}
          onChanged={keep}
          minLines={3}
          maxLines={10}
        />
      )}
    </Kept>
  </>
);
