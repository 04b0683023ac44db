/*
 * Offers the coin video screen with its controller, its card widget and its home entry, by name.
 */
#include "game/core/offer.h"
#include "game/events/video_coin/video_coin_entry.h"
#include "game/events/video_coin/video_coin_view.h"

void OfferVideoCoin() {
  OfferView<Orvane_UIVideoCoinView, Orvane_UIVideoCoinViewCtrl>(dz_VideoCoin, "Orvane_UIVideoCoinView");
  OfferWidget<Orvane_UIVideoCoinNode>("Orvane_UIVideoCoinNode");
  OfferWidget<VideoCoinEntry>("VideoCoinEntry");
}
