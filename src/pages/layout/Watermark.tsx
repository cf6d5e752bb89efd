import { type CSSProperties, useMemo } from "react";
import { useStoreSelector } from "~/common/useStoreSelector";
import { getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import styles from "./Watermark.module.css";

/** My name over everything, where the organisation wants to know whose screen a picture shows. */
export function Watermark() {
  const text = useStoreSelector(watermarkText);
  const tile = useMemo(() => text && drawTile(text), [text]);
  if (!tile) return null;
  return <div className={styles.watermark} style={tile} aria-hidden="true" />;
}

/** "张三 8001": my name and the end of my phone number. */
function watermarkText(state: VamuxContext): string {
  const { profile } = state;
  const userName = getUser(state, profile.userId)?.userBase?.userName;
  if (!profile.disallowDisableAppWatermark || !userName) return "";
  const phone = profile.userSecret?.userLoginPhone.replace(/^\+86/, "") ?? "";
  return `${userName} ${phone.slice(-4)}`;
}

const FONT_SIZE = 14;
const ANGLE = (20 * Math.PI) / 180;
const GAP = 60;

/** One copy of the text, rising to the right. It is a mask, so that the colour follows the theme. */
function drawTile(text: string): CSSProperties | undefined {
  const canvas = document.createElement("canvas");
  const context = canvas.getContext("2d");
  if (!context) return undefined;
  const font = `${FONT_SIZE}px ${getComputedStyle(document.documentElement).fontFamily}`;
  context.font = font;
  const { width: length } = context.measureText(text);
  const [sin, cos] = [Math.sin(ANGLE), Math.cos(ANGLE)];
  const width = Math.ceil(length * cos + FONT_SIZE * sin + GAP);
  const height = Math.ceil(length * sin + FONT_SIZE * cos + GAP);

  canvas.width = width * devicePixelRatio;
  canvas.height = height * devicePixelRatio;
  context.scale(devicePixelRatio, devicePixelRatio);
  context.translate(0, length * sin);
  context.rotate(-ANGLE);
  context.font = font; // a new size has reset it
  context.textBaseline = "top";
  context.fillText(text, 0, 0);
  // Hardly visible, but there when a picture is worked on to find them.
  context.globalAlpha = 0.1;
  context.fillText(text, 0, GAP);
  context.fillText(text, 50, length * sin);
  return { maskImage: `url(${canvas.toDataURL()})`, maskSize: `${width}px ${height}px` };
}
