/*
 * Translates the protocol's file requests into calls on the world's file store. An upload is
 * prepared first, then gets an address for each chunk, and is confirmed at the end; a download
 * gets its addresses in one step.
 */
import type { Operations } from "../operation";

/** Every file can be fetched from as many addresses. */
const mirrors = ["a", "b"];

export const fileOperations = {
  async fileUploadPrepare({ world: { files } }, { size }) {
    // The protocol carries sizes and counts as bigint while the store works with numbers, hence
    // the conversions in both directions.
    const { uploadId, chunkCount } = await files.prepare(Number(size));
    return {
      uploadId,
      chunkCount: BigInt(chunkCount),
      chunkSize: BigInt(files.chunkSize),
      hashAlgorithm: files.hashAlgorithm,
    };
  },

  fileUploadUrlGet: ({ world }, { uploadId, chunkList }) => ({
    chunkList: chunkList.map(({ chunkId, size, hash }) => {
      const expected = { chunkId: Number(chunkId), size: Number(size), hash };
      // The store is told which chunk to expect and returns a key for it. That key forms the
      // upload address, so each chunk has to go to its own address.
      const { key, expiresAt } = world.files.expectChunk(uploadId, expected);
      return { chunkId, uploadUrl: { url: `/files/chunks/${key}`, method: "PUT" }, expiresAt };
    }),
  }),

  fileUploadConfirm: ({ world }, request) => ({ file: world.files.confirm(request) }),

  /** The server keeps no quick digests, so it never knows. */
  fileUploadHashQuickCheck: () => ({ isExist: false }),

  fileUploadHashCheck({ world }, { size, hashList }) {
    const file = world.files.findByHash(size, hashList);
    return { isExist: file !== undefined, file };
  },

  fileDownloadUrlGet: ({ world }, { itemList }) => ({
    itemList: itemList.map(({ uri, rangeStart, rangeEnd }) => {
      const header: Record<string, string> = {};
      // An end of 0 leaves the range open: 500 and 0 give "bytes=500-", 0 and 99 give
      // "bytes=0-99". With both at 0 no header is set, which asks for the whole file.
      if (rangeStart > 0n || rangeEnd > 0n) header.Range = `bytes=${rangeStart}-${rangeEnd || ""}`;
      const { query, expiresAt } = world.files.pass(uri);
      const urls = mirrors.map((mirror) => `/files/${mirror}/${uri}?${query}`);
      return {
        uri,
        // None for a file that is gone: it mustn't spoil the answer for the others.
        urlList: world.files.find(uri) ? urls.map((url) => ({ url, method: "GET", header })) : [],
        expiresAt: BigInt(expiresAt),
      };
    }),
  }),
} satisfies Operations;
