// The rows of a team's board: talk, requests for lives, gifts, and who came and went. Each is as high as what it holds.
#pragma once

#include <functional>
#include <string>

#include "engine/motion/tween.h"
#include "engine/ui/canvas.h"
#include "game/backend/wrapper/team_data.h"
#include "game/core/prop_config.h"
#include "game/ids/templates.h"
#include "ui/team_board_binding.h"

class IMainTeamMsgNode {
 public:
  virtual void SetData(const HaldorDefine::TeamMsg& message) = 0;

 protected:
  ~IMainTeamMsgNode() = default;
};

Orvane_PrefabName RowOf(const HaldorDefine::TeamMsg& message);  // m_None for what has no row

// His own lines are the same on a template of their own; so are his requests.
class Orvane_UIMainTeamChatNode final : public Orvane_UIMainTeamChatNodeBinding, public IMainTeamMsgNode {
 public:
  void SetData(const HaldorDefine::TeamMsg& message) override;

 protected:
  void Attached() override;

 private:
  void FitBubble(bool own);
};

class Orvane_UIMainTeamHelpNode final : public Orvane_UIMainTeamHelpNodeBinding, public IMainTeamMsgNode {
 public:
  std::function<void(glm::vec2 from)> OnPaid;  // where his coins come from, in pixels
  void SetData(const HaldorDefine::TeamMsg& message) override;

 protected:
  void Attached() override;

 private:
  void GiveHelp();
  HaldorDefine::TeamMsg message_;
};

class Orvane_UIMainTeamNoticeNode final : public Orvane_UIMainTeamNoticeNodeBinding, public IMainTeamMsgNode {
 public:
  void SetData(const HaldorDefine::TeamMsg& message) override;
};

class Orvane_UIMainTeamWelfareNode final : public Orvane_UIMainTeamWelfareNodeBinding, public IMainTeamMsgNode {
 public:
  std::function<void(const std::string& message, Orvane_PropConfig gift)> OnTaken;
  void Init(const engine::Canvas& board);  // the stamp lies above it, where no mask clips
  void SetData(const HaldorDefine::TeamMsg& message) override;
  engine::Sequence Stamp();  // in place of the button

 protected:
  void Attached() override;

 private:
  Ticks Left() const;
  HaldorDefine::TeamMsg message_;
};
