/** How this phone arranges the pictures of the open room. */
import { updateUiMeetingPage } from "~/store/calls/open_room";
import { action } from "~/store/event_bus";
import type { MeetingTileId } from "~/store/records";
import { registerReducer } from "~/store/store";

/** The open room goes on in a small window above the pages, or fills the screen again. */
export class MeetingShrinkAction extends action<{ mini: boolean }>() {}

/** Makes a tile large, or none. */
export class MeetingTilePinAction extends action<{ tile?: MeetingTileId }>() {}

/** Shows or hides the bar that lies over the pictures while the phone is turned sideways. */
export class MeetingPanelSlideAction extends action() {}

export function roomStageReducersRegister() {
  registerReducer(MeetingShrinkAction, ({ mini }) =>
    updateUiMeetingPage((page) => page.with({ meeting: page.meeting?.with({ mini }) })),
  );

  registerReducer(MeetingTilePinAction, ({ tile: pinnedMemberView }) =>
    updateUiMeetingPage((page) => page.with({ meeting: page.meeting?.with({ pinnedMemberView }) })),
  );

  registerReducer(MeetingPanelSlideAction, () =>
    updateUiMeetingPage((page) => {
      const slidingPanelVisible = !page.meeting?.slidingPanelVisible;
      return page.with({ meeting: page.meeting?.with({ slidingPanelVisible }) });
    }),
  );
}
