/** Short-lived credentials for one upload scene. */
export interface UploadCredentials {
  credentials: { tmpSecretId: string; tmpSecretKey: string; sessionToken: string }
  startTime: number
  expiredTime: number
  bucketName: string
  region: string
  /** The prefix of the keys that may be written. */
  dir: string
  gamerId?: string
  targetId?: string
  targetDes?: string
  scene?: string
}

export interface UploadApi {
  /** The server takes the target's id under either spelling. */
  'GET /upload/get_upload_credentials': {
    input: { scene?: string; bzId?: string; bzid?: string }
    reply: UploadCredentials
  }
  /** Multipart: a small picture that the server stores itself. */
  'POST /upload/upload_file': { input: { file: Blob; scene: string }; reply: { fileId: string } }
}

declare module './contract' {
  interface Endpoints extends UploadApi {}
}
