import type { Operations } from "../operation";

const addressLifetimeMs = 3_600_000n;
/** Every file can be fetched from as many addresses. */
const mirrors = ["a", "b"];

export const fileOperations = {
  fileUploadPrepare({ world: { files } }, { size }) {
    const { uploadId, chunkCount } = files.prepare(Number(size));
    return {
      uploadId,
      chunkCount: BigInt(chunkCount),
      chunkSize: BigInt(files.chunkSize),
      hashAlgorithm: files.hashAlgorithm,
    };
  },

  fileUploadUrlGet({ world }, { uploadId, chunkList }) {
    return {
      chunkList: chunkList.map(({ chunkId, size, hash }) => {
        const expected = { chunkId: Number(chunkId), size: Number(size), hash };
        const key = world.files.expectChunk(uploadId, expected);
        return {
          chunkId,
          uploadUrl: { url: `/files/chunks/${key}`, method: "PUT" },
          expiresAt: world.nowMs() + addressLifetimeMs,
        };
      }),
    };
  },

  fileUploadConfirm({ world }, request) {
    return { file: world.files.confirm(request) };
  },

  fileDownloadUrlGet({ world }, { itemList }) {
    return {
      itemList: itemList.map(({ uri, rangeStart }) => {
        const header: Record<string, string> = {};
        if (rangeStart > 0n) header.Range = `bytes=${rangeStart}-`;
        const urls = mirrors.map((mirror) => `/files/${mirror}/${uri}`);
        return {
          uri,
          // None for a file that is gone: it mustn't spoil the answer for the others.
          urlList: world.files.find(uri) ? urls.map((url) => ({ url, method: "GET", header })) : [],
          expiresAt: world.nowMs() + addressLifetimeMs,
        };
      }),
    };
  },
} satisfies Operations;
