/*
 * Runs the testers' panel. Once, OnInit ties fields, choosers, switches and buttons to functions
 * that change the stored state; each opening then reads all shown values afresh. Choosers and
 * switches keep no value of their own but functions that fetch it, so RefreshValues can redraw
 * them after any change. All choosers share one list, which ShowPopList fills and places anew for
 * the field that was tapped.
 */
#include "game/tools/tester/panel_view.h"

#include <algorithm>

#include "engine/data/clock.h"
#include "engine/data/settings.h"
#include "engine/data/words.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/prefs_store.h"
#include "game/core/view_flow.h"
#include "game/ids/parameters.h"
#include "game/match/game_mgr.h"
#include "game/platform/app_exit.h"
#include "game/platform/device_services.h"
#include "game/platform/online_settings.h"
#include "game/platform/platform_mgr.h"
#include "game/state/economy.h"
#include "game/state/feature_records.h"
#include "game/tools/messages.h"
#include "game/tools/tester/grants.h"
#include "outside/publisher/publisher.h"

namespace {

// The place in this list is the number that gets stored: 0 is the default, 1 to 4 are the servers
// named in the settings.
std::vector<std::string> ServerNames() {
  std::vector<std::string> names = {"默认"};
  for (int i = 1; i <= 4; ++i) {
    names.push_back(engine::settings::Text("backend.servers." + std::to_string(i) + ".name"));
  }
  return names;
}

// A stored number outside 1 to 4 counts as 0, so the result always has a label in ServerNames.
int ChosenServer() {
  const int place = PrefsStore::GetInt(cv_Z4K9HaldorInitDataIndex);
  return place >= 1 && place <= 4 ? place : 0;
}

void UnlockLevel(const std::string& text) {
  const int level = engine::ReadNumber<int>(text).value_or(0);
  // Text that is no number has become 0 and ends here too, as does level 1.
  if (level < 2) return;
  PrefsStore::SetInt(cv_Z4K9CurLevel, level);
  PlatformMgr::SetTa([&](PlatformMgr::Props& values) { values["current_level"] = level; });
  ResourceMgr::LastLevel = level;  // home shows it at once
  // Sent after the level is stored and LastLevel is set, so that whoever hears it finds the new
  // values.
  ZEventSystem::Dispatch(bw_OnLevelChange);
  ShowToast(FormatText("解锁等级{0}成功", {level}));
}

void TryLevel(const std::string& text) {
  const std::optional<int> level = engine::ReadNumber<int>(text);
  // Only text that is no number is dropped here; whether the level exists is left to StartLevel.
  if (!level) return;
  if (!Orvane_GameMgr::GetInstance().StartLevel(false, *level, {})) {
    ShowToast(FormatText("无法开始关卡{0}", {*level}));  // there is no such level, or no life
  }
}

void ChooseServer(int place) {
  // Without this, picking the server that is already in use would close the game.
  if (place == ChosenServer()) return;
  Orvane_BackendMgr::Instance().UseServer(place);
  // Has to come before CloseApp, as nothing here runs on to write the choice later.
  PrefsStore::Flush();
  PlatformMgr::CloseApp();
}

void ClearAllData() {
  PrefsStore::DeleteAll();
  publisher::Forget();
  PlatformMgr::CloseApp();
}

void Flip(PrefKey key) { PrefsStore::SetBool(key, !PrefsStore::GetBool(key)); }

}  // namespace

void Orvane_UIOnlineParamNodeWidget::SetRow(const std::string& name, const std::string& remote, const std::string& test,
                                            ToolField::Written written) {
  name_txt().text().SetText(name);
  raw_input().input().SetText(remote);
  // Init comes before Show, which does nothing as long as the field is unknown. The remote value's
  // field gets no such callback, so writing in it changes nothing.
  test_.Init(test_input().input(), std::move(written));
  test_.Show(test);
}

// --- Made once -------------------------------------------------------------------------------------------------------

void Orvane_UIDebugView::OnInit() {
  Orvane_UIDebugViewBinding::OnInit();
  list_.Init(m_UI_DEBUG_SERVER_POP_NODE, pop_rect_pop_pos_rect_pop_sr_viewport_pop_content_rect());
  params_.Init(m_UI_ONLINE_PARAM_NODE,
               main_rect_online_param_rect_online_param_sr_viewport_online_param_content_rect());
  // A tap on pop_rect itself, and not on a line of the list, closes the list without a choice.
  pop_rect().button().OnClick = [this] { HidePopList(); };
  InitFields();
  InitChoosers();
  InitSwitches();
  InitButtons();
}

void Orvane_UIDebugView::InitFields() {
  // Being a ToolField, it calls UnlockLevel only when the text differs from what was shown, so
  // leaving it untouched unlocks nothing.
  unlock_.Init(main_rect_main_func_rect_input_rect_unlock_input().input(), UnlockLevel);
  main_rect_main_func_rect_input_rect_play_input().input().on_end_edit = [](const std::string& text) {
    if (engine::input::KeyWentDown("return")) TryLevel(text);  // who only leaves the field goes on with something else
  };
  campaign_.Init(main_rect_main_func_rect_input_rect_campaign_input().input(), ResourceMgr::SetCampaign);
  // Seven digits reach 9999999 at most, which an int holds with ease.
  main_rect_main_func_rect_input_rect_add_prop_pos_rect_add_prop_input().input().SetLimit(7);
}

void Orvane_UIDebugView::InitChoosers() {
  std::vector<std::string> grants;
  for (const DebugPropEntry& entry : tester::GrantEntries()) grants.push_back(entry.label);
  // For each chooser: the field to tap, the text that shows the choice, the labels, how to read
  // the chosen place and how to set it. The order of the labels is part of the meaning, since
  // places are handed on as plain numbers and two of them are stored.
  choosers_ = {
      {main_rect_main_func_rect_input_rect_add_prop_pos_rect_add_prop_rect(),
       main_rect_main_func_rect_input_rect_add_prop_pos_rect_add_prop_rect_add_prop_show_txt(), grants,
       [this] { return grant_; }, [this](int i) { grant_ = i; }},
      {main_rect_main_func_rect_input_rect_time_scale_pos_rect(),
       main_rect_main_func_rect_input_rect_time_scale_pos_rect_time_scale_show_txt(),
       {"Slow", "Normal", "Fast"},
       [this] { return speed_; },
       [this](int i) {
         // One factor for each label, in the same order: place 2, Fast, runs the clock ten times
         // as quickly. speed_ starts at 1, which is Normal.
         constexpr double kScales[] = {0.1, 1, 10};
         speed_ = i;
         engine::TheClock().SetScale(kScales[i]);
       }},
      {main_rect_main_func_rect_input_rect_lv_mode_pos_rect(),
       main_rect_main_func_rect_input_rect_lv_mode_pos_rect_lv_mode_show_txt(),
       {"运营参数", "0", "1", "2", "3"},
       [] { return PrefsStore::GetInt(cv_Z4K9DebugLvMode); },
       [](int i) { PrefsStore::SetInt(cv_Z4K9DebugLvMode, i); }},
      {main_rect_main_func_rect_input_rect_sdk_init_data_rect(),
       main_rect_main_func_rect_input_rect_sdk_init_data_rect_sdk_init_data_show_txt(), ServerNames(), ChosenServer,
       ChooseServer},
  };
  // Each button keeps a reference into choosers_, so the vector must not grow or be replaced after
  // this loop, or the references would dangle.
  for (const Chooser& chooser : choosers_) chooser.field.button().OnClick = [this, &chooser] { ShowPopList(chooser); };
}

void Orvane_UIDebugView::InitSwitches() {
  // Registers a switch: `on` tells whether its mark is lit, `flip` changes the state behind it.
  // The mark is never set directly; each tap flips and then reads all values again.
  auto add = [this](UIElement button, UIElement mark, std::function<bool()> on, std::function<void()> flip) {
    switches_.push_back({mark, std::move(on)});
    button.button().OnClick = [this, flip = std::move(flip)] {
      flip();
      RefreshValues();
    };
  };
  // `when` is the stored value at which the mark is lit. The two keys that disable something pass
  // false, so their marks are lit while the thing is enabled. The inner function copies key and
  // value because it outlives this call.
  auto stored = [](PrefKey key, bool when) { return [=] { return PrefsStore::GetBool(key) == when; }; };
  add(main_rect_main_func_rect_funcs_rect_fps_btn(), main_rect_main_func_rect_funcs_rect_fps_btn_bg_fps_flag_go(),
      stored(cv_Z4K9ShowFpsState, true), [] {
        Flip(cv_Z4K9ShowFpsState);
        ZEventSystem::Dispatch(bw_OnFpsStateChange);
      });
  add(main_rect_main_func_rect_funcs_rect_save_data_btn(),
      main_rect_main_func_rect_funcs_rect_save_data_btn_bg_save_data_flag_go(), stored(cv_Z4K9DisableSaveData, false),
      [] { Flip(cv_Z4K9DisableSaveData); });
  add(main_rect_main_func_rect_funcs_rect_valid_time_btn(),
      main_rect_main_func_rect_funcs_rect_valid_time_btn_bg_valid_time_flag_go(),
      stored(cv_Z4K9DisableValidTime, false), [] { Flip(cv_Z4K9DisableValidTime); });
  add(
      main_rect_main_func_rect_funcs_rect_enable_log_btn(),
      main_rect_main_func_rect_funcs_rect_enable_log_btn_bg_enable_log_flag_go(), [] { return GameLog::Enabled; },
      [] {
        // The running flag leads here, not the stored one: it is turned first, then written down,
        // and the backend is told last, when both agree.
        GameLog::Enabled = !GameLog::Enabled;
        PrefsStore::SetBool(cv_Z4K9EnableLog, GameLog::Enabled);
        Orvane_BackendMgr::FollowLogSwitch();
      });
}

void Orvane_UIDebugView::InitButtons() {
  CloseOnTap(main_rect_close_btn(), dz_Debug);
  OnTap(main_rect_tabs_main_tab_btn(), [this] { SetTab(DebugTab::Main); });
  OnTap(main_rect_tabs_online_param_tab_btn(), [this] { SetTab(DebugTab::OnlineParam); });
  OnTap(main_rect_main_func_rect_input_rect_add_prop_pos_rect_add_prop_btn(), [this] { Grant(); });
  OnTap(main_rect_main_func_rect_clear_data_btn(), ClearAllData);
  OnTap(main_rect_main_func_rect_ad_debug_btn(), [] { publisher::Tell("AdOpenDebugger"); });
  OnTap(main_rect_main_func_rect_sdk_local_time_btn(), [] { publisher::Tell("SetTimeState", {{"state", "1"}}); });
  OnTap(main_rect_main_func_rect_sdk_server_time_btn(), [] { publisher::Tell("SetTimeState", {{"state", "0"}}); });
  OnTap(main_rect_main_func_rect_gm_btn(), [] { publisher::Tell("OpenTestPanel"); });
}

// --- Each time it opens ----------------------------------------------------------------------------------------------

void Orvane_UIDebugView::OnShow() {
  // Also puts away a list that was still open.
  SetSize();
  RefreshTab();
  RefreshValues();
  RefreshOnlineParams();
  // Show notes the text as shown, so that leaving the field unchanged is not taken for input. The
  // play field below needs no such care, since it acts on the return key alone.
  unlock_.Show("");
  main_rect_main_func_rect_input_rect_play_input().input().SetText("");
  std::string campaign;
  ResourceMgr::GetCampaign(&campaign);
  campaign_.Show(campaign);
  main_rect_main_func_rect_input_rect_device_id_input().input().SetText(PlatformMgr::GetDeviceId());
  main_rect_main_func_rect_input_rect_user_id_input().input().SetText(Orvane_BackendMgr::Instance().UserId());
  // Opening the panel is enough to mark the device as a test device, in the reported properties
  // and in the store.
  PlatformMgr::SetTa([](PlatformMgr::Props& values) { values["is_test_device"] = true; });
  PrefsStore::SetBool(cv_Z4K9IsTestDevice, true);
}

// All ends above the banner; a list would hang where its field was.
void Orvane_UIDebugView::SetSize() {
  for (const UIElement& part : {main_rect(), pop_rect()}) {
    part.rect().SetOffsetMin({0, PlatformMgr::BottomBannerHeight});
  }
  HidePopList();
}

void Orvane_UIDebugView::SetTab(DebugTab tab) {
  tab_ = tab;
  RefreshTab();
}

// The two tabs exclude each other: one flag and one page are active, the other pair is not.
void Orvane_UIDebugView::RefreshTab() {
  const bool main = tab_ == DebugTab::Main;
  main_rect_tabs_main_tab_btn_main_tab_flag_go()->SetActive(main);
  main_rect_main_func_rect()->SetActive(main);
  main_rect_tabs_online_param_tab_btn_online_param_tab_flag_go()->SetActive(!main);
  main_rect_online_param_rect()->SetActive(!main);
}

void Orvane_UIDebugView::RefreshValues() {
  for (const Chooser& chooser : choosers_) {
    // A negative place turns into a huge number here, so the one comparison below covers both
    // ends. A stored mode of -1 or 9 shows an empty text instead of reading past the labels.
    const size_t chosen = static_cast<size_t>(chooser.chosen());
    chooser.shown.text().SetText(chosen < chooser.labels.size() ? chooser.labels[chosen] : "");
  }
  for (const Switch& one : switches_) one.mark->SetActive(one.on());
  const Orvane_GameMgr& game = Orvane_GameMgr::GetInstance();
  main_rect_main_func_rect_pad_scale_txt().text().SetText(
      FormatText("{0},{1}", {game.PadItemScale, PrefsStore::GetFloat(cv_Z4K9PadItemScale)}));
  main_rect_main_func_rect_policy_scale_txt().text().SetText(FormatText("{0}", {game.ItemsScale}));
}

void Orvane_UIDebugView::RefreshOnlineParams() {
  constexpr float kGap = 5;
  const auto names = GlobalConfigIdMembers();
  // Taken from the prefab, so the layout is known before any row exists.
  const glm::vec2 row = Orvane_ResMgr::GetInstance().GetPrefab(m_UI_ONLINE_PARAM_NODE)->Size();
  params_.Show(names.size(), [&](Orvane_UIOnlineParamNodeWidget& widget, size_t i) {
    const std::string name(names[i].name);
    // The row's callback holds its own copy of the name, as the local one is gone by the time
    // somebody writes. The test value is stored before the parameters are set up again, so that it
    // is there to be read.
    widget.SetRow(name, PlatformMgr::GetOnlineParam(name, false), ResourceMgr::GetParamTestValue(name),
                  [name](const std::string& text) {
                    ResourceMgr::SetParamTestValue(name, text);
                    PlatformMgr::InitOnlineParams(true);
                  });
    // Rows go downwards, hence the minus. With rows 40 high, the third lies at -90, and three rows
    // make the content 135 high, the last gap included.
    widget.GetRect()->SetAnchoredPosition({0, -static_cast<float>(i) * (row.y + kGap)});
  });
  main_rect_online_param_rect_online_param_sr_viewport_online_param_content_rect().rect().SetSize(
      {row.x, static_cast<float>(names.size()) * (row.y + kGap)});
}

// --- What it does ----------------------------------------------------------------------------------------------------

void Orvane_UIDebugView::ShowPopList(const Chooser& chooser) {
  constexpr float kBelow = 50;  // from the field's own point to its lower edge
  const engine::Rect& field = chooser.field.rect();
  const glm::vec2 row = Orvane_ResMgr::GetInstance().GetPrefab(m_UI_DEBUG_SERVER_POP_NODE)->Size();
  // As wide as the field, but no wider than a row of the prefab, and as high as all rows together.
  const glm::vec2 all = {std::min(field.Width(), row.x), row.y * static_cast<float>(chooser.labels.size())};
  pop_rect()->SetActive(true);
  list_.Show(chooser.labels.size(), [&](Orvane_UIDebugServerPopNode& node, size_t i) {
    node.SetName(chooser.labels[i]);
    node.SetSelected(static_cast<int>(i) == chooser.chosen());
    node.GetRect()->SetSize({all.x, row.y});
    node.GetRect()->SetAnchoredPosition({0, -static_cast<float>(i) * row.y});
    // The list is hidden before the choice is made, and the values are read after it, so the field
    // shows the new label. The reference to the chooser stays good because choosers_ keeps its
    // elements in place.
    Orvane_ZEventListener::Get(&node.GetObject())->OnClick = [this, &chooser, i] {
      HidePopList();
      chooser.choose(static_cast<int>(i));
      RefreshValues();
    };
  });

  // Field and list have different parents, so the field's point goes through pixels into the
  // coordinates of pop_rect.
  const glm::vec2 place =
      engine::canvases::ToLocal(pop_rect().rect(), engine::canvases::ToPixel(field)) - glm::vec2(0, kBelow);
  pop_rect_pop_pos_rect().rect().SetAnchoredPosition(place);
  pop_rect_pop_pos_rect_pop_sr_viewport_pop_content_rect().rect().SetSize(all);
  // The visible part ends at the lower edge of pop_rect, with y counted from its middle. At a
  // height of 1000 and y = 100 there is room for 600: a list of 400 shows whole, one of 800
  // scrolls.
  pop_rect_pop_pos_rect_pop_sr().rect().SetSize({all.x, std::min(pop_rect().rect().Height() / 2 + place.y, all.y)});
  // The list serves all choosers, so movement left from the last one is stopped first; it could
  // otherwise carry the new list away from its start.
  pop_rect_pop_pos_rect_pop_sr().scroll().StopMovement();
  pop_rect_pop_pos_rect_pop_sr().scroll().SetPosition({0, 0});
}

void Orvane_UIDebugView::Grant() {
  // The labels of the chooser come from this same list and grant_ is only set to one of their
  // places, so the index is in range.
  const DebugPropEntry& entry = tester::GrantEntries()[static_cast<size_t>(grant_)];
  const std::string text = main_rect_main_func_rect_input_rect_add_prop_pos_rect_add_prop_input().input().GetText();
  const int amount = engine::ReadNumber<int>(text).value_or(0);
  UIMgr& views = UIMgr::GetInstance();
  if (entry.kind != fr_None) {
    // Called with whatever amount was read, zero for an empty field; the awards view opens only
    // for a positive one.
    ResourceMgr::AddResource(entry.kind, amount, NameOf(bi_none), fq_None);
    if (amount > 0) views.OpenView(dz_Awards, {Value::Of(std::vector<Orvane_PropConfig>{{entry.kind, amount}})});
  } else if (entry.counter && tester::RaiseCounter(*entry.counter, amount)) {
    // The panel and the settings are closed before the event goes out, so that they do not cover
    // what the main screen shows. When RaiseCounter returns false, the panel stays open.
    views.CloseView(dz_Debug);
    if (views.IsUIOpen(dz_Setting)) views.CloseView(dz_Setting);
    ZEventSystem::Dispatch(bw_OnDebugCollect);
  }
}
