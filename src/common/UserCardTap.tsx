import type { ReactNode } from "react";
import { nav } from "~/base/nav";
import styles from "./UserCardTap.module.css";

interface UserCardTapProps {
  readonly userId?: string;
  /** In which chat they were met: it has a name and a role for them. */
  readonly chatId?: string;
  /** An avatar or a name, and what a screen reader calls the button: give an avatar its `alt`. */
  readonly children: ReactNode;
}

/** A tap opens someone's card. For a whole row give `useUserCard` to its `onTap`. */
export function UserCardTap({ userId, chatId, children }: UserCardTapProps) {
  const open = useUserCard(userId, chatId);
  if (!open) return children;
  return (
    <button type="button" className={styles.tap} onClick={open}>
      {children}
    </button>
  );
}

/** Opens someone's card; `undefined` when there is nobody, so that nothing asks for a tap. */
export function useUserCard(userId?: string, chatId?: string): (() => void) | undefined {
  return userId ? () => openUserCard(userId, chatId) : undefined;
}

/** Also over the card of someone else. */
export function openUserCard(userId: string, chatId?: string): void {
  nav.push("/userCard/info", { userId, chatId }, { again: true });
}
