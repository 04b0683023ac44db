/*
 * Lets a script play the publisher's part and check what the game told it. A listener set during
 * registration appends each call to one list, and the printing word, both conditions and TimesTold
 * read that list until ForgetTold empties it. Calls made before AddPublisherWords has run are
 * therefore not counted. The words for buying and watching go straight to PlatformMgr, with no
 * button involved.
 */
#include "game/tools/drive/publisher_words.h"

#include <algorithm>

#include "engine/data/paths.h"
#include "game/platform/publisher_sheet.h"
#include "game/platform/store.h"
#include "game/platform/video_entries.h"
#include "outside/publisher/publisher.h"

namespace drive {
namespace {

std::vector<publisher::Call> told;

// "complete=1", from the given word on.
publisher::Details DetailsOf(const Words& words, size_t first) {
  publisher::Details details;
  for (size_t i = first; i < words.size(); ++i) {
    // Only the first equals sign splits the word, so "a=b=c" gives the name "a" and the value
    // "b=c". A name given twice keeps its last value.
    size_t equals = words[i].find('=');
    if (equals == std::string::npos) throw Failure("not name=value: " + words[i]);
    details[words[i].substr(0, equals)] = words[i].substr(equals + 1);
  }
  return details;
}

// An empty operation is any.
size_t TimesTold(const std::string& operation, const publisher::Details& wanted) {
  // The wanted details need only be a part of what the call carried: a call with further details
  // still counts, and with none wanted the operation alone decides.
  return static_cast<size_t>(std::ranges::count_if(told, [&](const publisher::Call& call) {
    return (operation.empty() || call.operation == operation) && std::ranges::all_of(wanted, [&](const auto& detail) {
             auto found = call.details.find(detail.first);
             return found != call.details.end() && found->second == detail.second;
           });
  }));
}

void Publisher(const Words& words) {
  const std::string& what = words.at(0);
  if (what == "sheet") return PublisherSheet::SwitchOn();
  if (what == "says") return publisher::Say(words.at(1), DetailsOf(words, 2));
  // With three words the middle one is passed on as well; with two it stays empty and the second
  // word is the last argument.
  if (what != "items") return publisher::Answer(what, words.size() > 2 ? words[1] : "", words.back());
  std::string text;
  if (!engine::paths::ReadFile(FileOf(words.at(1)), &text)) throw Failure("cannot read " + words[1]);
  if (!publisher::Read(text)) throw Failure("no items: " + words[1]);
}

void Buy(const Words& words) {
  // The prefix may be left out: "fp_BuyCoin1" and "BuyCoin1" name the same product.
  auto product = ProductIdFromName(words.at(0).starts_with("fp_") ? words[0].substr(3) : words[0]);
  // A scene that is left out becomes fo_UnKnown, while one that is misspelt has no value and fails
  // below.
  auto scene = words.size() > 1 ? PaySceneFromName(words[1]) : fo_UnKnown;
  if (!product || !scene) throw Failure("buy fp_BuyCoin1 Main");
  PlatformMgr::Purchase(*product, *scene);
}

void Watch(const Words& words) {
  auto placement = AdPlacementFromName(words.at(0));
  if (!placement) throw Failure("no such place: " + words[0]);
  PlatformMgr::PlayRewardedVideo(*placement);
}

}  // namespace

size_t TimesTold(const Words& words) { return TimesTold(words.at(0), DetailsOf(words, 1)); }
void ForgetTold() { told.clear(); }

void AddPublisherWords() {
  publisher::Listen([](const publisher::Call& call) { told.push_back(call); });
  AddCommand("publisher", Publisher);
  AddCommand("buy", Buy);
  AddCommand("video", Watch);
  AddCommand("events", [](const Words&) {
    for (const publisher::Call& call : told) {
      std::string line = call.operation;
      for (const auto& [name, value] : call.details) line += " " + name + "=" + value;
      Print(line);
    }
  });
  AddCondition("told", [](const Words& words) { return TimesTold(words) > 0; });
  AddCondition("event", [](const Words& words) {
    publisher::Details details = DetailsOf(words, 1);
    // The event's name is matched as one more detail, under the key "event", and the empty
    // operation below lets it be found in a call of whatever operation.
    details["event"] = words.at(0);
    return TimesTold("", details) > 0;
  });
}

}  // namespace drive
