// Accounts, their saved data, the server's clock, the version check and save archives.
#pragma once

#include <array>

#include "engine/app/pending.h"
#include "game/backend/client/wire.h"

// A user as the server keeps it.
struct ServerUserInfo {
  wire::Text userId;
  wire::Text data;  // what the game saved, as one text

  void Deserialize(auto& r) { r(userId, data); }
};

struct UserReply {
  int32_t code = 0;
  std::optional<ServerUserInfo> serverUserInfo;

  void Deserialize(auto& r) { r(serverUserInfo); }
};
struct Res_UserRegister : UserReply {};
struct Res_UserUidLogin : UserReply {};
struct Res_UserLogin : UserReply {};
struct Res_QueryUserData : UserReply {};

// 200 says that it is done; 100 brings the user that the server holds instead.
struct HeldUserReply : UserReply {
  static constexpr std::array kDataCodes{100};
};
struct Res_UserSaveData : HeldUserReply {};
struct Res_UserOverrideData : HeldUserReply {};
struct Res_UserUidBind : HeldUserReply {};

struct Res_UserDelete {
  int32_t code = 0;
};
struct Res_OperationStatus {
  int32_t code = 0;
};
struct Res_DataEvent {
  int32_t code = 0;
};

struct Res_QueryServerTime {
  static constexpr bool kAlwaysData = true;
  int32_t code = 0;
  int64_t curServerTime = 0;  // ms since 1970, UTC

  void Deserialize(auto& r) { r(curServerTime); }
};

struct Res_QueryVersionUpdateInfo {
  int32_t code = 0;
  bool isUpdate = false;
  int32_t mode = 0;
  wire::Text title;
  wire::Text content;

  void Deserialize(auto& r) { r(isUpdate, mode, title, content); }
};

struct Res_WeChatQuerySession {
  int32_t code = 0;
  wire::Text openId;

  void Deserialize(auto& r) { r(openId); }
};

struct ArchiveReply {
  int32_t code = 0;
  wire::Text uploadCode;

  void Deserialize(auto& r) { r(uploadCode); }
};
struct Res_UploadArchive : ArchiveReply {};
struct Res_DownloadArchive : ArchiveReply {};

namespace HaldorSdk {

engine::Pending<Res_UserRegister> UserUidRegister();
engine::Pending<Res_UserUidLogin> UserUidLogin(const wire::Text& uid, const wire::Text& uidCategory);
engine::Pending<Res_UserLogin> UserLogin(const wire::Text& userId);
engine::Pending<Res_UserSaveData> UserSaveData(const wire::Text& userId, const wire::Text& data);
engine::Pending<Res_UserOverrideData> UserOverrideData(const wire::Text& userId, const wire::Text& data);
engine::Pending<Res_QueryUserData> QueryUserData(const wire::Text& userId);
engine::Pending<Res_UserUidBind> UserUidBind(const wire::Text& userId, const wire::Text& uidCategory,
                                             const wire::Text& uid);
engine::Pending<Res_UserDelete> DeleteUser(const wire::Text& userId);
engine::Pending<Res_QueryServerTime> QueryServerTime();
engine::Pending<Res_QueryVersionUpdateInfo> QueryVersionUpdateInfo(const wire::Text& userId);
engine::Pending<Res_WeChatQuerySession> QueryWeChatOpenId(const wire::Text& code);

// The path ends with a separator. A download replaces the file in one step, and leaves it alone when it fails.
engine::Pending<Res_UploadArchive> UploadArchive(const std::string& userId, const std::string& filePath,
                                                 const std::string& fileName, const std::string& uploadCode);
engine::Pending<Res_DownloadArchive> DownloadArchive(const std::string& userId, const std::string& downloadPath,
                                                     const std::string& fileName);

}  // namespace HaldorSdk
