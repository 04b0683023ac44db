// The message board of a team, and what its messages do: give lives, share gifts.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "outside/server/world.h"

namespace server {

enum MessageKind { kJoined = 1, kLeft, kKicked, kHelp, kChat, kAdminAdded, kAdminRemoved, kGift };

struct Message {
  int64_t id = 0, team = 0;
  int kind = 0;
  int64_t sender = 0, created = 0;
  Fields content;
};

// The new message's id. The oldest goes where the board is full.
int64_t Post(World& world, int64_t team, MessageKind kind, const Player& sender, const Fields& content, int64_t time);
std::optional<Message> GetMessage(World& world, int64_t id);
std::vector<Message> MessagesOf(World& world, int64_t team, int64_t since = 0);  // oldest first

void Say(World& world, int64_t team, const Player& sender, const std::string& text, const std::string& param,
         int64_t time);
// A new request takes the place of the sender's older one.
int64_t AskForLives(World& world, int64_t team, const Player& sender, int lives, const std::string& param,
                    int64_t time);
// False when he has given already or is the one who asked. The last life closes the request.
bool GiveLife(World& world, const Message& request, const Player& giver, int64_t time);
void SendGift(World& world, int64_t team, const Player& sender, int strategy, const std::string& param, int64_t time);
bool TakeGift(World& world, const Message& gift, const Player& taker);  // false when it is over or his own
void DropOldGifts(World& world, int64_t team);

}  // namespace server
