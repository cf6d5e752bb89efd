/** The addresses that the server gives for the contents of files. */
import { throwingApiClient } from "~/api";
import { isServerRefusal } from "~/api/api_error";
import { serverNowMs } from "~/base/clock";
import { RequestBatcher } from "~/base/request_batcher";
import type * as dto from "~/dto";
import type { RequestAddress } from "./messages";
import { requestAddress } from "./request_address";

/** Close to its end an address might not last until the file has come. */
const MIN_VALIDITY_MS = 10 * 60_000;

interface Range {
  readonly uri: string;
  readonly rangeStart: number;
}

interface AddressRequest extends Range {
  answer?: dto.FileDownloadUrlGetResp_Item;
}

const batcher = new RequestBatcher<AddressRequest>(async (requests) => {
  const itemList = requests.map(({ uri, rangeStart }) => ({ uri, rangeStart: BigInt(rangeStart) }));
  const answer = await throwingApiClient.fileDownloadUrlGet({ itemList }).catch(nothingIfRefused);
  requests.forEach((request, index) => {
    request.answer = answer?.itemList[index];
  });
});

function nothingIfRefused(error: unknown): undefined {
  // Whatever else went wrong, the server hasn't said anything about the files.
  if (!isServerRefusal(error)) throw error;
}

/** The addresses of one range. Whoever needs one while they are asked for waits for the same answer. */
class Addresses {
  private readonly urlList: Promise<readonly dto.RequestUrl[]>;
  private expiresAtMs = Number.POSITIVE_INFINITY; // until we know
  private useCount = 0;

  constructor(range: Range) {
    this.urlList = this.ask({ ...range });
  }

  get areGood(): boolean {
    return this.expiresAtMs - serverNowMs() > MIN_VALIDITY_MS;
  }

  /** Each in its turn, so that they share the load. */
  async next(): Promise<dto.RequestUrl | undefined> {
    const urlList = await this.urlList;
    return urlList[this.useCount++ % urlList.length];
  }

  private async ask(request: AddressRequest): Promise<readonly dto.RequestUrl[]> {
    try {
      await batcher.add(request);
    } finally {
      const { urlList = [], expiresAt = 0n } = request.answer ?? {};
      this.expiresAtMs = urlList.length > 0 ? Number(expiresAt) : 0;
    }
    return request.answer?.urlList ?? [];
  }
}

const addressesByRange = new Map<string, Addresses>();

/** Nothing when the server has no address for the file. Fails when it couldn't be asked. */
export async function downloadUrlGet(range: Range): Promise<RequestAddress | undefined> {
  const key = `${range.uri}?s=${range.rangeStart}`;
  let addresses = addressesByRange.get(key);
  if (!addresses?.areGood) {
    addresses = new Addresses(range);
    addressesByRange.set(key, addresses);
  }
  const found = await addresses.next();
  return found && requestAddress(found);
}

export function downloadUrlsReset(): void {
  batcher.reset();
  addressesByRange.clear();
}
