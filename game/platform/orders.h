// Inside of the platform: orders that the publisher answered.
#pragma once

#include <string>

namespace PlatformMgr {

struct Order {
  std::string receipt;
  std::string product, node;  // one of them names what was bought
  std::string scene;
};
void Deliver(const Order& order);
void Refuse(const Order& order);
void ConfirmDelivered();  // once a frame, before any news: what was delivered in the last one is stored by now

}  // namespace PlatformMgr
