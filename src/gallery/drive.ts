/** Folders and files that put the views of the drive to the test. */
import * as dto from "~/dto";
import { avatar, longName } from "./people";

const HOUR_MS = 3_600_000;
/**
 * Counted once, when the module loads: created 100 hours and changed one hour before that, in
 * milliseconds. Every node below spreads the same two values.
 */
const base = {
  driveNodeCreatedAt: BigInt(Date.now() - 100 * HOUR_MS),
  driveNodeUpdatedAt: BigInt(Date.now() - HOUR_MS),
};
const owner = { userBase: { userName: longName } };

export const folder = dto.make(dto.DriveNodeSearchResp_ResultSchema, {
  node: {
    driveNodeId: "folder",
    driveNodeBase: {
      ...base,
      driveNodeType: dto.DriveNodeType.DRIVE_DIRECTORY,
      directory: { directoryName: "合同" },
    },
  },
  owner,
});

export const sharedFolder = dto.make(dto.DriveNodeSearchResp_ResultSchema, {
  node: {
    driveNodeId: "shared folder",
    driveNodeBase: {
      ...base,
      driveNodeType: dto.DriveNodeType.DRIVE_DIRECTORY,
      directory: { directoryName: `${longName} 的资料` },
    },
    isShare: true,
  },
  owner,
});

/**
 * Counted from zero, `begin: 2n` with `length: 2n` covers "报告" in "年度报告.pdf".
 */
export const file = dto.make(dto.DriveNodeSearchResp_ResultSchema, {
  node: {
    driveNodeId: "file",
    driveNodeBase: {
      ...base,
      driveNodeType: dto.DriveNodeType.DRIVE_FILE,
      file: { file: { filename: "年度报告.pdf", mime: "application/pdf", size: 12_600_000n } },
    },
  },
  owner,
  highlightText: { text: "年度报告.pdf", positionList: [{ begin: 2n, length: 2n }] },
});

/**
 * U+202E turns the writing direction, so the end "gpj.exe" is displayed as "exe.jpg" although the
 * name really ends in ".exe". The stated type is a picture all the same, and 1023 bytes is the
 * last size below 1024.
 */
export const sharedPicture = dto.make(dto.DriveNodeSearchResp_ResultSchema, {
  node: {
    driveNodeId: "picture",
    driveNodeBase: {
      ...base,
      driveNodeType: dto.DriveNodeType.DRIVE_FILE,
      file: {
        file: { filename: `${longName}\u202egpj.exe`, mime: "image/png", size: 1023n },
        filePreview: avatar,
      },
    },
    isShare: true,
  },
  owner,
});
