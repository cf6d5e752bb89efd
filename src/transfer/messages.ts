/** All that the interface thread and a file worker say to each other. */
import type { Bytes } from "~/base/bytes";
import type { ProgressData } from "./progress";

export type Job =
  | { readonly fn: "upload"; readonly data: UploadJob }
  | { readonly fn: "download"; readonly data: DownloadJob }
  | { readonly fn: "keepCopy"; readonly data: KeepJob }
  | { readonly fn: "compressImage"; readonly data: ImageJob }
  | { readonly fn: "copyImage"; readonly data: CopyJob }
  | { readonly fn: "cutImage"; readonly data: CutJob };

export type ToWorker =
  | (Job & { readonly id: number })
  | { readonly fn: "pause" | "resume" | "cancel"; readonly id: number }
  | { readonly fn: "callReturn"; readonly id: number; readonly data: unknown }
  | { readonly fn: "callReturnError"; readonly id: number; readonly data: Failure };

export type FromWorker =
  | { readonly fn: "ready" }
  | { readonly fn: "progress"; readonly id: number; readonly data: ProgressFields }
  | { readonly fn: "complete"; readonly id: number; readonly data: unknown }
  | { readonly fn: "completeError"; readonly id: number; readonly data: Failure }
  | { readonly fn: "call"; readonly id: number; readonly data: FileWorkerCall };

/** A failure in words, and the server's code when it was the server that refused. */
export interface Failure {
  readonly message: string;
  readonly code?: number;
}

/** A running task wants something that only the interface thread can do. */
export interface FileWorkerCall {
  /** Repeated by the answer. */
  readonly callId: number;
  readonly name: string;
  readonly arg: unknown;
}

export type ProgressFields = Omit<ProgressData, "with" | "equals" | "toString">;

/** An address to send a chunk to or fetch a file from. */
export interface RequestAddress {
  readonly url: string;
  readonly method: string;
  readonly header: Readonly<Record<string, string>>;
}

interface MovingJob {
  /** It leaves a connection to those for which someone is waiting. */
  readonly isPatient: boolean;
}

export interface UploadJob extends MovingJob {
  readonly file: File;
}

/** A copy of a file for the app itself. */
export interface KeepJob {
  readonly file: File;
  readonly folder: string;
  readonly name: string;
}

interface SharedCalls {
  /** Where files lie that needn't outlive this run of the app. */
  workingFolder(): Promise<string>;
}

/** What a running upload calls. */
export interface UploadCalls extends SharedCalls {
  /** Takes the size of what will be sent. */
  fileUploadPrepare(size: number): Promise<UploadPlan>;
  /** Nothing when the server has no address for the chunk. */
  fileUploadUrlGet(chunk: AnnouncedChunk): Promise<RequestAddress | undefined>;
  /** Ends once the file is on the server. */
  fileUploadConfirm(upload: FinishedUpload): Promise<void>;
}

export interface UploadPlan {
  readonly uploadId: string;
  readonly chunkSize: number;
  readonly hashAlgorithm: string;
}

export interface AnnouncedChunk {
  readonly uploadId: string;
  /** Counts from 1. */
  readonly chunkId: number;
  readonly size: number;
  /** Of the encrypted bytes. */
  readonly hash: string;
}

export interface FinishedUpload extends ContentHash {
  readonly uploadId: string;
  /** Of the plain content, as the digest. */
  readonly size: number;
  readonly encryption: ContentKey & { readonly encryptedSize: number };
}

export interface ContentHash {
  readonly hashAlgorithm: string;
  readonly hash: string;
}

export interface ContentKey {
  readonly encryptionAlgorithm: string;
  readonly encryptionKey: Bytes;
}

export interface DownloadJob extends MovingJob {
  readonly uri: string;
  /** Of the plain content, as the digests. */
  readonly size: number;
  readonly hashList: readonly ContentHash[];
  /** Of what the server stores. */
  readonly storedSize: number;
  readonly encryption?: ContentKey;
  readonly name: string;
  readonly mime: string;
  /** It outlives this run of the app, and gets a number when its name is taken. */
  readonly isSaved: boolean;
}

/** The plain content, which stays on the disk until it is read. */
export interface DownloadedFile {
  readonly path: string;
  readonly file: File;
}

/** Copies are as big as a square of their size lets them be. No large one is made for a size of 0. */
export interface ImageJob {
  readonly file: File;
  readonly largeSize: number;
  readonly thumbSize: number;
}

export interface CompressedImage {
  /** The same for the same content. */
  readonly fingerprint: string;
  readonly width: number;
  readonly height: number;
  /** "#rrggbb" */
  readonly dominantColor: string;
  readonly thumb: SizedBlob;
  readonly large?: SizedBlob;
}

export interface SizedBlob {
  readonly blob: Blob;
  readonly width: number;
  readonly height: number;
}

export interface CopyJob {
  readonly file: File;
  /** Of the longer side. Smaller pictures stay as they are. */
  readonly maxSide: number;
}

/** A picture that one can draw. */
export interface ImageCopy {
  readonly bitmap: ImageBitmap;
  /** Those of the file. */
  readonly width: number;
  readonly height: number;
}

export interface CutJob extends CopyJob {
  readonly cut: ImageCut;
}

/** What remains of a picture. */
export interface ImageCut {
  /** Quarters, clockwise. The picture is turned first, then mirrored, then cut. */
  readonly turns: number;
  readonly isMirrored: boolean;
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

/** What a running download calls. */
export interface DownloadCalls extends SharedCalls {
  /** Nothing when the server has no address for the file. Fails when it can't be asked. */
  fileDownloadUrlGet(range: {
    uri: string;
    rangeStart: number;
  }): Promise<RequestAddress | undefined>;
}
