/*
 * Sends the account requests, each as one Call chain: the request's name and path, the texts that
 * must be given, then the values. Post puts the project id in front and passes the values on in
 * the order written here, so that order is part of the message and cannot be changed on this side
 * alone. When a required text is null or empty, nothing is sent and the result is ready at once
 * without a reply.
 */
#include "game/backend/client/account.h"

#include "engine/data/words.h"
#include "game/backend/client/call.h"

namespace HaldorSdk {

Pending<Res_UserRegister> UserUidRegister() {
  // Before Init, Settings() gives an empty config, so s can still be read; Post then finds that
  // the SDK is not started and sends nothing.
  const SdkConfig& s = Settings();
  return Call("Req_UserRegister", "v1/userRegister")
      .Post<Res_UserRegister>(engine::UpperCase(s.country), s.platformId, s.channelId, s.version, s.userCategory,
                              s.origin, s.campaign);
}

Pending<Res_UserUidLogin> UserUidLogin(const Text& uid, const Text& uidCategory) {
  const SdkConfig& s = Settings();
  return Call("Req_UserUidLogin", "v1/userUidLogin")
      .NeedsText(uid, "UserUidLogin device")
      .Post<Res_UserUidLogin>(engine::UpperCase(s.country), s.platformId, s.channelId, s.version, uid, s.userCategory,
                              s.origin, s.campaign, uidCategory);
}

Pending<Res_UserLogin> UserLogin(const Text& userId) {
  return Call("Req_UserLogin", "v2/userLogin")
      .NeedsText(userId, "UserLogin userId")
      .Post<Res_UserLogin>(userId, Settings().version, Settings().platformId);
}

Pending<Res_UserSaveData> UserSaveData(const Text& userId, const Text& data) {
  return Call("Req_UserSaveData", "v2/userSaveData")
      .NeedsText(userId, "UserSaveData userId, userData")
      .NeedsText(data, "UserSaveData userId, userData")
      .Post<Res_UserSaveData>(userId, data, Settings().platformId);
}

// Takes the same values in the same order as UserSaveData; the request name, the path and the
// reply type are what differ.
Pending<Res_UserOverrideData> UserOverrideData(const Text& userId, const Text& data) {
  return Call("Req_UserOverrideData", "v1/userOverrideData")
      .NeedsText(userId, "UserOverrideData userId, userData")
      .NeedsText(data, "UserOverrideData userId, userData")
      .Post<Res_UserOverrideData>(userId, data, Settings().platformId);
}

Pending<Res_QueryUserData> QueryUserData(const Text& userId) {
  return Call("Req_QueryUserData", "v2/queryUserData")
      .NeedsText(userId, "QueryUserData userId")
      .Post<Res_QueryUserData>(userId, Settings().platformId);
}

Pending<Res_UserUidBind> UserUidBind(const Text& userId, const Text& uidCategory, const Text& uid) {
  // A local array is enough, because NeedsText uses the text at once and keeps no pointer to it.
  constexpr char kWhat[] = "UserBind userId ,uidCategory or uid";
  const SdkConfig& s = Settings();
  return Call("Req_UserUidBind", "v1/userBind")
      .NeedsText(userId, kWhat)
      .NeedsText(uidCategory, kWhat)
      .NeedsText(uid, kWhat)
      .Post<Res_UserUidBind>(userId, uidCategory, uid, s.version, s.platformId, s.channelId);
}

Pending<Res_UserDelete> DeleteUser(const Text& userId) {
  return Call("Req_UserDelete", "v2/deleteUser")
      .NeedsText(userId, "DeleteUser userId")
      .Post<Res_UserDelete>(userId, Settings().platformId);
}

Pending<Res_QueryServerTime> QueryServerTime() {
  return Call("Req_QueryServerTime", "v1/queryServerTime").Post<Res_QueryServerTime>();
}

// userId is not required here: a null or empty one does not hold the request back.
Pending<Res_QueryVersionUpdateInfo> QueryVersionUpdateInfo(const Text& userId) {
  const SdkConfig& s = Settings();
  return Call("Req_QueryVersionUpdateInfo", "v1/queryVersionUpdateInfo")
      .Post<Res_QueryVersionUpdateInfo>(s.platformId, s.channelId, s.version, userId, s.language);
}

Pending<Res_WeChatQuerySession> QueryWeChatOpenId(const Text& code) {
  return Call("Req_WeChatQuerySession", "v1/weChatQuerySession").Post<Res_WeChatQuerySession>(code);
}

}  // namespace HaldorSdk
