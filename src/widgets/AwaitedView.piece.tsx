import { room } from "~/gallery/arrange";
import { longName } from "~/gallery/people";
import { AwaitedView } from "./AwaitedView";

export const piece = (
  <>
    {room(<AwaitedView />)}
    {room(<AwaitedView failure={{ reason: longName, retry() {} }} />)}
  </>
);
