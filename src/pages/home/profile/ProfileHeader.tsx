import { AvatarImage } from "~/common/AvatarImage";
import { scaledFontSize } from "~/common/scale";
import { useStoreSelector } from "~/common/useStoreSelector";
import { userBaseLocalizedName, userDisplayName } from "~/store/entries/display_name";
import { getOrg, getUser } from "~/store/entries/lookup";
import type { VamuxContext } from "~/store/records";
import styles from "./ProfileHeader.module.css";

/** My picture, my name and where I work. */
export function ProfileHeader() {
  const me = useStoreSelector(profileHeaderVm);
  return (
    <header className={styles.header}>
      <AvatarImage image={me?.userAvatar} size={scaledFontSize(60)} radius={4} />
      <div>
        <p className={styles.name}>{me?.displayName}</p>
        <p className={styles.org}>{me?.orgName}</p>
      </div>
    </header>
  );
}

function profileHeaderVm(state: VamuxContext) {
  const user = getUser(state, state.profile.userId);
  const org = getOrg(state, user?.userBase?.orgId);
  return {
    displayName: userDisplayName(user),
    userAvatar: user?.userBase?.userAvatar,
    orgName: userBaseLocalizedName(org?.orgBase),
  };
}
