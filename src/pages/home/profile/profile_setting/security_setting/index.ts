/** The pages around my account's safety, which load together. */
export { LoginEmailUpdatePage } from "./login_address_update/LoginEmailUpdatePage";
export { LoginPhoneUpdatePage } from "./login_address_update/LoginPhoneUpdatePage";
export { LoginDevicePage } from "./login_device/LoginDevicePage";
export { PasswordResetSettingPage } from "./PasswordResetSettingPage";
export { SecuritySettingPage } from "./SecuritySettingPage";
export { OtpQrCodePage } from "./two_factor_auth/OtpQrCodePage";
export { TwoFactorAuthSettingPage } from "./two_factor_auth/TwoFactorAuthSettingPage";
