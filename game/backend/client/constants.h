// The numbers and words that messages carry, one group for each field.
#pragma once

#include <cstdint>

namespace Constants {

// Reply codes. 200 means done; 100 can still bring data, as in HeldUserReply, and is also what
// ReadUploadLine falls back to when a line cannot be used.
enum : int32_t { code_100 = 100, code_200 = 200 };

// Values count up from 1, so android is 2 and weChatMiniGame 3. They travel in messages: a new one
// belongs at the end, since one put in between would renumber those after it.
enum : int32_t { platform_ios = 1, platform_android, platform_weChatMiniGame };

// Counted up from google = 1 to wechat_miniGame = 9; the order of the lines is what fixes the
// numbers.
enum : int32_t {
  channel_google = 1,
  channel_apple,
  channel_official,
  channel_huawei,
  channel_oppo,
  channel_vivo,
  channel_xiaomi,
  channel_bilibili,
  channel_wechat_miniGame,
};

// Whose id an account was made from.
inline constexpr char Uid_Category_Device[] = "deviceId";
inline constexpr char Uid_Category_Facebook[] = "facebook";
inline constexpr char Uid_Category_Apple[] = "apple";
inline constexpr char Uid_Category_Google[] = "google";
inline constexpr char Uid_Category_WeChat[] = "weChat";
inline constexpr char Uid_Category_QQ[] = "qq";
inline constexpr char Uid_Category_WeChat_MiniGame[] = "weChatMiniGame";

// The text on the right is what counts, not the constant's name: user_info_Project, for one, is
// "projectId".
inline constexpr char user_info_Project[] = "projectId";
inline constexpr char user_info_UserId[] = "userId";
inline constexpr char user_info_Country[] = "country";
inline constexpr char user_info_Platform[] = "platform";
inline constexpr char user_info_Channel[] = "channel";
inline constexpr char user_info_Version[] = "version";
inline constexpr char user_info_UidData[] = "uidData";
inline constexpr char user_info_UserCategory[] = "userCategory";
inline constexpr char user_info_Origin[] = "origin";
inline constexpr char user_info_Campaign[] = "campaign";
inline constexpr char user_info_RegisterTime[] = "registerTime";
inline constexpr char user_info_LastLoginTime[] = "lastLoginTime";
inline constexpr char user_info_SumLoginDays[] = "sumLoginDays";
inline constexpr char user_info_LastPayTime[] = "lastPayTime";
inline constexpr char user_info_SumPay[] = "sumPay";
inline constexpr char user_info_PayCount[] = "payCount";
inline constexpr char user_info_MaxPay[] = "maxPay";
inline constexpr char user_info_LastWatchAdTime[] = "lastWatchAdTime";
inline constexpr char user_info_SumWatchAd[] = "sumWatchAd";
inline constexpr char user_info_UserData[] = "userData";

// The sections of a launch reply.
enum : int32_t {
  // Each name carries its own number, so name and position must agree: the eighth line is
  // launch_key_8.
  launch_key_1_server_time = 1,
  launch_key_2_top,
  launch_key_3_email,
  launch_key_4_strategy,
  launch_key_5_user_data,
  launch_key_6_team_info,
  launch_key_7_config_info,
  launch_key_8_senior_group,
};

// Written out one by one because 3 has no name here; counting on from levelUp would make
// feedbackAward 3 instead of 4.
enum : int32_t {
  email_category_normal = 1,
  email_category_levelUp = 2,
  email_category_feedbackAward = 4,
  email_category_gameNotify = 5,
  email_category_teamGiveLife = 6,
  email_category_system = 7,
};

// Starts at 0, unlike the other groups, so a status left at zero reads as uncompleted.
enum : int32_t { email_status_uncompleted, email_status_completed, email_status_read };

enum : int32_t {
  top_category_global = 1,
  top_category_local,
  top_category_friend_fb,
  top_category_team,
  top_category_team_local,
};

// Runs from join = 1 to new_leader = 9.
enum : int32_t {
  team_msg_category_join = 1,
  team_msg_category_leave,
  team_msg_category_kick,
  team_msg_category_help,
  team_msg_category_chat,
  team_msg_category_add_admin,
  team_msg_category_remove_admin,
  team_msg_category_welfare,
  team_msg_category_new_leader,
};

// Starts at 1, so a zero is neither open nor closed.
enum : int32_t { team_status_open = 1, team_status_close };

enum : int32_t { config_category_common = 1, config_category_msg, config_category_region };

enum : int32_t { cycle_top_category_user = 1, cycle_top_category_team };

// A larger number means a shorter cycle: a month is 1, a minute 5.
enum : int32_t {
  cycle_category_every_month = 1,
  cycle_category_every_week,
  cycle_category_every_day,
  cycle_category_every_hour,
  cycle_category_every_minute,
};

}  // namespace Constants
