/*
 * Shows one asset in the form that fits it: the edited file if there is one, else an audio player,
 * a picture or a video. The preview and the file arrive separately, and each part is drawn once
 * what it needs is there. A failed load of an edited picture, an image file or a video replaces
 * the whole page with a message. AssetVideo keeps its button in step with the events of the video
 * element and announces its playback through playbackBegin.
 */
import { useEffect, useRef, useState } from "react";
import { iconPause, iconPlayArrow } from "~/common/icons";
import { LmIcon } from "~/common/LmIcon";
import { playbackBegin } from "~/common/media_playback";
import { useAwaited } from "~/common/useAwaited";
import { useTranslation } from "~/common/useTranslation";
import { type Asset, platform } from "~/platform";
import { localFileUrl } from "~/transfer";
import { LmAudioPlayer } from "~/widgets/lm_audio_player/LmAudioPlayer";
import styles from "./AssetPage.module.css";
import { useAssetPreview } from "./useAssetPreview";

interface AssetPageProps {
  readonly asset: Asset;
  /** What the member has made of it. */
  readonly edited: File | undefined;
  /** It is the one in view. */
  readonly isCurrent: boolean;
  /** A video begins to play. */
  readonly onPlay: () => void;
}

/** A picture or clip of this device, as large as its place. */
export function AssetPage({ asset, edited, isCurrent, onPlay }: AssetPageProps) {
  const { t } = useTranslation("widgets.lm_media_picker");
  const preview = useAssetPreview(asset);
  // Undefined until the library has answered, so the parts below that need the file check for it
  // first.
  const file = useAwaited(() => platform.photoLibrary.file(asset), [asset]);
  // Nothing here takes this back: once set, the message stays until the component is mounted anew.
  const [isBroken, setBroken] = useState(false);
  const fail = () => setBroken(true);
  if (isBroken) return <p className={styles.text}>{t("load_failed", "加载失败")}</p>;
  // Comes before the checks of the kind, so an edited file is drawn as a picture and hides the
  // preview and the original.
  if (edited) {
    return (
      <img
        src={localFileUrl(edited)}
        alt=""
        data-edited
        className={styles.picture}
        onError={fail}
      />
    );
  }
  // The player waits for the preview too, because the length comes from there. A length that isn't
  // known is passed as 0.
  if (asset.kind === "audio") {
    return (
      <div className={styles.text}>
        <p>{asset.title}</p>
        {file && preview && <LmAudioPlayer recorded={file} duration={preview.seconds ?? 0} />}
      </div>
    );
  }
  // The image file is added after the preview and doesn't replace it, so there is something to see
  // while the large one decodes. A video exists just while its page is in view: swiping on
  // unmounts it, which also ends its playback.
  return (
    <>
      {preview?.url && <img src={preview.url} alt="" className={styles.picture} />}
      {file && asset.kind === "image" && (
        <img
          src={localFileUrl(file)}
          alt=""
          decoding="async"
          className={styles.picture}
          onError={fail}
        />
      )}
      {file && asset.kind === "video" && isCurrent && (
        <AssetVideo file={file} onPlay={onPlay} onError={fail} />
      )}
    </>
  );
}

interface AssetVideoProps {
  readonly file: File;
  readonly onPlay: () => void;
  readonly onError: () => void;
}

/** Plays at a tap on its button. While it plays, a tap anywhere holds it. */
function AssetVideo({ file, onPlay, onError }: AssetVideoProps) {
  const { t } = useTranslation("common.audio_player");
  const video = useRef<HTMLVideoElement>(null);
  const [isPlaying, setPlaying] = useState(false);
  // Holds what playbackBegin returned for the running playback. It starts as an empty function, so
  // that it can be called before anything has played.
  const playbackEnd = useRef(() => {});
  // The ref is read at unmount and not at mount; passing its first value as the cleanup would call
  // the empty function instead of the latest one.
  useEffect(() => () => playbackEnd.current(), []);
  const toggle = () => {
    // Sets no state here: isPlaying follows from the pause event, so a pause that comes from
    // elsewhere changes the button just the same.
    if (isPlaying) return video.current?.pause();
    void video.current?.play().catch(() => {}); // one that can't be played has told so already
    onPlay();
  };
  return (
    <>
      {/* biome-ignore lint/a11y/useMediaCaption: it was taken by the member */}
      <video
        ref={video}
        src={localFileUrl(file)}
        playsInline
        className={styles.picture}
        onPlay={() => {
          // Hands over a way to pause this video and keeps the function that ends the playback for
          // onPause and for the unmount.
          playbackEnd.current = playbackBegin(() => video.current?.pause());
          setPlaying(true);
        }}
        onPause={() => {
          playbackEnd.current();
          setPlaying(false);
        }}
        onError={onError}
      />
      <button
        type="button"
        className={styles.toggle}
        data-playing={isPlaying || undefined}
        aria-label={isPlaying ? t("pause", "暂停") : t("play", "播放")}
        onClick={toggle}
      >
        <span className={styles.sign}>
          <LmIcon icon={isPlaying ? iconPause : iconPlayArrow} size={36} />
        </span>
      </button>
    </>
  );
}
