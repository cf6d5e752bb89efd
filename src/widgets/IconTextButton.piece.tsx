/*
 * Shows the button plain, with a dot as its badge, and disabled. The disabled one would still call
 * its `onTap`, which is why it needs one here too.
 */
import { iconMessage, iconPhoneCamera, iconScan } from "~/common/icons";
import { row } from "~/gallery/arrange";
import { CountBadge } from "./badge/CountBadge";
import { IconTextButton } from "./IconTextButton";

const nothing = () => {};

export const piece = row(
  <IconTextButton icon={iconPhoneCamera} label="摄像头" onTap={nothing} />,
  <IconTextButton icon={iconMessage} label="聊天" badge={<CountBadge dot />} onTap={nothing} />,
  <IconTextButton icon={iconScan} label="共享" disabled onTap={nothing} />,
);
