/*
 * Shows MarkupText three ways: as selectable text, with icons and pictures, and as an inline
 * summary.
 */
import { emojiToken, iconToken, mentionTokenBuild, userToken } from "~/base/token";
import { iconMessagePin } from "~/common/icons";
import * as dto from "~/dto";
import { row } from "~/gallery/arrange";
import { avatar } from "~/gallery/people";
import { MarkupText } from "./MarkupText";

/**
 * 40 by 60, so that a picture higher than wide stands in the line.
 */
const small = dto.change(avatar, { imageWidth: 40n, imageHeight: 60n });

/**
 * With one picture in the list, index 9 finds none and draws nothing.
 */
export const piece = row(
  <p style={{ userSelect: "text" }}>
    <MarkupText
      markup={`你好${emojiToken("微笑")}，${userToken("ann")}说：看 {{url:a.cn}}，${mentionTokenBuild("max")}`}
    />
  </p>,
  <MarkupText
    markup={`${iconToken("iconMessagePin")}${userToken("ann")} 标为重要 {{image:0}}{{image:9}}`}
    icons={{ iconMessagePin }}
    images={[small]}
  />,
  <MarkupText
    markup={`${iconToken("iconMessagePin", 12)}{{image:0}} 在摘要里`}
    icons={{ iconMessagePin }}
    images={[small]}
    inline
  />,
);
