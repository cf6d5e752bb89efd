/*
 * Collects the elements that the gallery shows into one record, from the name of a view to its
 * piece. Three sources flow together: files found by their ending, the entries written out here,
 * and the records of the talk and of what opens. The inputs are picked to strain a layout:
 * overlong names, missing pictures, disabled controls, counts beyond their limit. All of it is
 * made once, when the module loads, so times such as "a day ago" count from then. Where a view
 * needs its value handed back to it, `Kept` holds that value and passes a setter along.
 */
import type { ReactNode } from "react";
import { showInfoToast } from "~/base/toast";
import { AvatarImage } from "~/common/AvatarImage";
import { FileTypeIcon } from "~/common/FileTypeIcon";
import { HighlightTextView } from "~/common/HighlightTextView";
import * as icons from "~/common/icons";
import { LinkText } from "~/common/LinkText";
import { LiveTimeText } from "~/common/LiveTimeText";
import { LmIcon } from "~/common/LmIcon";
import { LoadingIcon } from "~/common/LoadingIcon";
import { scaledFontSize, scaledSize } from "~/common/scale";
import * as dto from "~/dto";
import { CountBadge } from "~/widgets/badge/CountBadge";
import { AvatarCell } from "~/widgets/cell/AvatarCell";
import { CellGroup } from "~/widgets/cell/CellGroup";
import { CheckCell } from "~/widgets/cell/CheckCell";
import { ListCell } from "~/widgets/cell/ListCell";
import { NavCell } from "~/widgets/cell/NavCell";
import { RadioPreviewOption } from "~/widgets/cell/RadioPreviewOption";
import { SwitchCell } from "~/widgets/cell/SwitchCell";
import { PasswordInput } from "~/widgets/field/PasswordInput";
import { TextField } from "~/widgets/field/TextField";
import { IconTextButton } from "~/widgets/IconTextButton";
import { LoadingButton } from "~/widgets/LoadingButton";
import { ChatSelectorRow } from "~/widgets/lm_chat_selector/ChatSelectorRow";
import { ChatSelectorUserCell } from "~/widgets/lm_chat_selector/ChatSelectorUserCell";
import { ChatTagBadges } from "~/widgets/lm_tag_badges/ChatTagBadges";
import { LmCommonUserTagBadges } from "~/widgets/lm_tag_badges/LmCommonUserTagBadges";
import { RichInput } from "~/widgets/rich_input/RichInput";
import { RichTextInputView } from "~/widgets/rich_input/RichTextInputView";
import { richInputSchema } from "~/widgets/rich_input/schema";
import { SearchBar } from "~/widgets/SearchBar";
import { VirtualList } from "~/widgets/VirtualList";
import { row } from "./arrange";
import styles from "./GalleryPage.module.css";
import { Kept } from "./Kept";
import { openedPieces } from "./opened_pieces";
import { avatar, busyUser, longName, publicGroupId } from "./people";
import { talkPieces } from "./talk";

/**
 * For handlers whose effect doesn't matter. A view whose value is fixed keeps it when this is its
 * handler: the "置顶聊天" switch stays on, whereas "消息免打扰" gets `keep` from `Kept` and can really be
 * flipped.
 */
const nothing = () => {};

/**
 * One input for as long as the module lives, made outside any component so that drawing again
 * doesn't replace it. It mixes what is hard to lay out in one field: plain text, a mention with a
 * very long name, and a line break inside the last text. The second mention leaves `isInChat` out,
 * so the two can be compared side by side. The empty input next to it in the record shows the
 * field without content.
 */
const writing = new RichInput([
  richInputSchema.text("看看这个 "),
  richInputSchema.node("mention", { userId: "u1", userName: longName, isInChat: true }),
  richInputSchema.node("mention", { userId: "u2", userName: "不在这里的人" }),
  richInputSchema.text(" 下一行\n还有一行"),
]);

/** Each view has its piece beside it, in a file that ends in ".piece.tsx". */
const besideViews = import.meta.glob<ReactNode>("../**/*.piece.tsx", {
  eager: true,
  import: "piece",
});
/**
 * The first `.*` is greedy and runs up to the last slash, so folders are dropped:
 * "../widgets/cell/ListCell.piece.tsx" becomes "ListCell". Two files of the same name in different
 * folders would therefore end up under one key, and the later one would win. The glob asks for the
 * export `piece` and loads eagerly, so its values are the elements themselves, not modules or
 * promises.
 */
const nameOf = (path: string) => path.replace(/.*\/(.*)\.piece\.tsx/, "$1");

/**
 * Later spreads replace earlier keys: "Page.piece.tsx" gives a "Page", but the `Page` of
 * `openedPieces` takes its place. In HighlightTextView the name fills units 0 to 58 and "，" is 59,
 * so `begin: 61n` with `length: 2n` marks "到了", right up to the end of the text. In VirtualList
 * `index % 7` is 0 for rows 0, 7 and 14, so members 1, 8 and 15 have the long value and those
 * between have none. LmIcon draws every export of the icons module, which must thus export nothing
 * but icons.
 */
export const pieces: Readonly<Record<string, ReactNode>> = {
  ...Object.fromEntries(Object.entries(besideViews).map(([path, piece]) => [nameOf(path), piece])),
  scale: row(
    <span style={{ fontSize: scaledFontSize(17) }}>17 Lumora 朗</span>,
    <span style={{ fontSize: scaledFontSize(12) }}>12 Lumora 朗</span>,
    <LmIcon icon={icons.iconUser} size={scaledSize(24)} />,
  ),
  CountBadge: row(
    <CountBadge />,
    <CountBadge count={9} />,
    <CountBadge count={10} />,
    <CountBadge count={100} />,
    <CountBadge count={5} maxShown={3} />,
    <CountBadge count={100} muted />,
    <CountBadge dot />,
  ),
  LmCommonUserTagBadges: row(
    <LmCommonUserTagBadges userBase={busyUser} groupRole={dto.GroupRole.OWNER} isFileOwner />,
    <LmCommonUserTagBadges groupRole={dto.GroupRole.ADMIN} />,
  ),
  ChatTagBadges: row(<ChatTagBadges chatId={publicGroupId} />),
  AvatarImage: row(
    <AvatarImage image={avatar} size={54} radius={4} />,
    <AvatarImage size={54} radius={4} />,
    <AvatarImage src="data:image/png;base64,AAAA" size={54} radius={27} />,
  ),
  LiveTimeText: row(
    <span>
      <LiveTimeText timestamp={Date.now()} />
    </span>,
    <span>
      <LiveTimeText timestamp={Date.now() - 86_400_000} withTime />
    </span>,
    <span>
      <LiveTimeText timestamp={Date.now() - 3 * 86_400_000} />
    </span>,
    <span>
      <LiveTimeText timestamp={Date.now() - 400 * 86_400_000} withTime />
    </span>,
  ),
  HighlightTextView: row(
    <HighlightTextView
      highlight={dto.make(dto.HighlightTextSchema, {
        text: `${longName}，找到了`,
        positionList: [{ begin: 61n, length: 2n }],
      })}
    />,
  ),
  LinkText: row(
    <LinkText text="[微笑] [没有这个] 看 lumora.example.com 或 https://a.cn/b?c=d 吧" />,
  ),
  ListCell: (
    <CellGroup title="一组设置">
      <ListCell title="字体大小" value="标准" icon={icons.iconEdit} onTap={nothing} />
      <ListCell title="名称" subtitle={longName} value={longName} onTap={nothing} />
      <ListCell title="长按复制" value={longName} valueSelectable valueMaxLines={2} />
      <ListCell title={`${longName} ${longName}`} onTap={nothing} />
      <AvatarCell title="头像" avatar={avatar} onTap={nothing} />
      <AvatarCell title="没有头像" />
    </CellGroup>
  ),
  SwitchCell: (
    <CellGroup>
      <Kept initial={true}>
        {(isOn, keep) => <SwitchCell title="消息免打扰" isOn={isOn} onChanged={keep} />}
      </Kept>
      <SwitchCell
        title="置顶聊天"
        subtitle="只有群主可以更改"
        isOn
        disabled
        onChanged={nothing}
        onDisabledTap={() => showInfoToast("你不是群主")}
      />
      <SwitchCell title="关着的" isOn={false} disabled onChanged={nothing} />
    </CellGroup>
  ),
  CheckCell: (
    <CellGroup title="单选">
      <CheckCell title="简体中文" checked onTap={nothing} />
      <CheckCell title="English" checked={false} onTap={nothing} />
      <CheckCell title="不能选" checked={false} disabled value="缺少权限" />
    </CellGroup>
  ),
  NavCell: (
    <CellGroup>
      <NavCell title="切换账号" onTap={nothing} />
      <NavCell title="退出登录" tone="danger" onTap={nothing} />
    </CellGroup>
  ),
  RadioPreviewOption: row(
    <Kept initial="a">
      {(chosen, choose) =>
        ["a", "b"].map((option) => (
          <RadioPreviewOption
            key={option}
            label={`样式 ${option}`}
            preview={<CountBadge count={8} muted={option === "b"} />}
            checked={option === chosen}
            onSelect={() => choose(option)}
            vertical
          />
        ))
      }
    </Kept>,
  ),
  RichTextInputView: row(
    <RichTextInputView input={writing} label="输入消息" />,
    <RichTextInputView input={new RichInput()} label="输入消息" />,
  ),
  ChatSelectorRow: (
    <Kept initial={false}>
      {(checked, keep) => (
        <ChatSelectorRow multiple checked={checked} onTap={() => keep(!checked)}>
          <ChatSelectorUserCell
            user={dto.make(dto.UserSchema, { userBase: { ...busyUser, userName: longName } })}
          />
        </ChatSelectorRow>
      )}
    </Kept>
  ),
  SearchBar: row(
    <Kept initial="">
      {(text, keep) => <SearchBar value={text} placeholder="搜索" onChanged={keep} />}
    </Kept>,
  ),
  TextField: row(
    <Kept initial="">
      {(text, keep) => <TextField value={text} placeholder={longName} onChanged={keep} />}
    </Kept>,
    <Kept initial="demo1234">
      {(text, keep) => <PasswordInput value={text} placeholder="密码" onChanged={keep} />}
    </Kept>,
  ),
  LoadingButton: row(
    <LoadingButton label="登录" onTap={nothing} />,
    <LoadingButton label="登录" busy onTap={nothing} />,
    <LoadingButton label={longName} disabled onTap={nothing} />,
  ),
  VirtualList: (
    <div className={styles.room}>
      <VirtualList count={20_000} keyOf={(index) => index} rowHeight={56}>
        {(index) => <ListCell title={`成员 ${index + 1}`} value={index % 7 ? "" : longName} />}
      </VirtualList>
    </div>
  ),
  IconTextButton: row(
    <IconTextButton icon={icons.iconPhoneCamera} label="摄像头" onTap={nothing} />,
    <IconTextButton
      icon={icons.iconMessage}
      label="聊天"
      badge={<CountBadge dot />}
      onTap={nothing}
    />,
    <IconTextButton icon={icons.iconScan} label="共享" disabled onTap={nothing} />,
  ),
  ...talkPieces,
  ...openedPieces,
  FileTypeIcon: row(
    ...["pdf", "doc", "ppt", "xls", "png", "mp4", "mp3", "zip", "js", "svg", "txt", "?"].map(
      (name) => <FileTypeIcon key={name} fileName={name} size={scaledFontSize(40)} />,
    ),
  ),
  LmIcon: row(
    <LoadingIcon />,
    ...Object.entries(icons).map(([name, icon]) => <LmIcon key={name} icon={icon} />),
  ),
};
