/// <reference types="vite/client" />

/** Settings of the build; `.env` says what they are. */
interface ImportMetaEnv {
  readonly VITE_TRANSPORT_PUBLIC_KEY: string;
  readonly VITE_TRANSPORT_SIGNATURE_KEY: string;
  readonly VITE_LOCAL_STORE_KEY: string;
  readonly VITE_BACKEND_URL: string;
  readonly VITE_WEBSITE_URL: string;
  readonly VITE_WEBSITE_REGISTRATION: string;
}
