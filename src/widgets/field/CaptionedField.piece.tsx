/*
 * Shows a captioned field that can be edited, up to 8 characters, above one without `onChanged`,
 * which TextField makes read-only.
 */
import { Kept } from "~/gallery/Kept";
import { CaptionedField } from "./CaptionedField";

export const piece = (
  <Kept initial="专注中">
    {(text, keep) => (
      <>
        <CaptionedField
          caption="状态名称"
          value={text}
          placeholder="请输入状态的名称"
          maxLength={8}
          onChanged={keep}
        />
        <CaptionedField caption="状态名称" value="会议中" placeholder="请输入状态的名称" />
      </>
    )}
  </Kept>
);
