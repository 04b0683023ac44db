// Back into play after a loss: what it costs, and the way back.
#include <algorithm>

#include "game/core/reward_tables.h"
#include "game/match/game_mgr.h"
#include "outside/publisher/publisher.h"

int Orvane_GameMgr::GetRevivePrice() const {
  int paid = GetReviveCount();
  if (paid < 0) return 0;
  const auto& prices = RewardTables::RevivePrices;
  return prices[std::min(static_cast<size_t>(paid), prices.size() - 1)];
}

void Orvane_GameMgr::ResumeAfterRevive(StoreNode how) {
  State = GameState::Play;
  lost_.reset();
  if (how != bl_lvRevive_buyPass) {  // it makes the next one no dearer
    ++ReviveCount;
    ++(how == bl_lvRevive_video ? VideoReviveCount : CoinReviveCount);
  }
  publisher::Tell("onLvRevive", {{"lv_type", std::string(NameOf(how))},
                                 {"lv_node", LostBySlotFull ? "lvFailed_outSlot" : "lvFailed_outTime"}});
}
