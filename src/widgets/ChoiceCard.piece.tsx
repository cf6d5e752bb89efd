/*
 * Shows a card with an icon and a long description beside one without an icon in the danger tone;
 * tapping them does nothing.
 */
import { iconEmail } from "~/common/icons";
import { row } from "~/gallery/arrange";
import { longName } from "~/gallery/people";
import { ChoiceCard } from "./ChoiceCard";

const nothing = () => {};

export const piece = row(
  <ChoiceCard icon={iconEmail} title="电子邮件验证码" description={longName} onTap={nothing} />,
  <ChoiceCard title="解绑邮箱" description="解除绑定登录邮箱" tone="danger" onTap={nothing} />,
);
