/*
 * Plays a publisher's shop, offers and ads from a script. Read loads offers and answers, Tell
 * takes the game's calls, and Say queues the news that TakeNews hands out. Seen, closed and paid
 * things live in shared maps and lists, which Remember writes to the state file as JSON lines and
 * Open reads back. Time stands still except through SetTime, which has to come before items are
 * looked up, because a moment of 0 means that it did not happen.
 */
#include "outside/publisher/publisher.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <random>

namespace publisher {
namespace {

using Json = nlohmann::ordered_json;

struct Offered {
  Item item;
  bool pops = false;
  bool runs_at_once = false;  // its countdown starts when it is first seen, and takes it away at the end
  int64_t again = 0;          // seconds until it comes back after its end; 0: never
  int from_level = 0;         // not offered to players below it
  bool one_level = false;     // who has seen it in one level does not see it in the next
};
// What is remembered about an item. Moments are seconds since 1970; 0: it did not happen.
struct Kept {
  std::string extra;
  int64_t started = 0, closed = 0;
};

// The key is an operation and its argument. An empty argument holds the answer for the operation
// in general; Ask does not fall back to it by itself, ActAsLaidDown does.
std::map<std::pair<std::string, std::string>, std::string> answers;
std::map<std::string, Offered> offered;
std::map<std::string, Kept> kept;
std::map<std::string, int64_t> greeted;  // when an item popped up last, in this run
std::vector<Details> orders;             // paid, and not confirmed by the game
std::vector<Call> news;
std::vector<std::function<void(const Call&)>> listeners;
std::string state_file;
int64_t now = 0;
int player_level = 0;  // as the game told last

// --- What is remembered ----------------------------------------------------------------------------------------------
// A record a line: a damaged one costs only itself.

void Remember() {
  if (state_file.empty()) return;
  // Written beside the state file and then renamed over it, so that a failure halfway leaves the
  // old records whole.
  std::string next = state_file + ".next";
  {
    // The block closes the stream before the rename.
    std::ofstream out(next);
    for (const auto& [node, item] : kept) {
      // Merely looking an item up makes an entry for it, and such empty ones are not worth a line.
      if (item.extra.empty() && !item.started && !item.closed) continue;
      out << Json{{"item", node}, {"extra", item.extra}, {"started", item.started}, {"closed", item.closed}} << '\n';
    }
    for (const Details& order : orders) out << Json{{"order", order}} << '\n';
    if (player_level > 0) out << Json{{"level", player_level}} << '\n';
    // Flushing brings write errors out here, while the old file is still untouched.
    if (!out.flush()) return Say("Trouble", {{"text", next + " cannot be written"}});
  }
  std::error_code error;
  std::filesystem::rename(next, state_file, error);
  if (error) Say("Trouble", {{"text", state_file + ": " + error.message()}});
}

// A missing or mistyped field throws, and Open catches that for the one line.
void ReadRecord(const Json& record) {
  if (record.contains("order")) {
    orders.push_back(record["order"].get<Details>());
    return;
  }
  if (record.contains("level")) {
    player_level = record["level"].get<int>();
    return;
  }
  kept[record.at("item").get<std::string>()] = {
      record.at("extra").get<std::string>(), record.at("started").get<int64_t>(), record.at("closed").get<int64_t>()};
}

void SetAside(const std::string& reason) {
  int number = 1;
  auto name = [&] { return state_file + ".damaged-" + std::to_string(number); };
  while (std::filesystem::exists(name())) ++number;
  const std::string kept_as = name();
  std::error_code error;
  // Copied rather than moved, so that the state file stays in place until Remember replaces it.
  std::filesystem::copy_file(state_file, kept_as, error);
  if (error) std::filesystem::rename(state_file, kept_as, error);  // a folder, or nothing that we may read
  Say("Trouble", {{"text", "what the publisher remembers is damaged and kept as " + kept_as + ": " + reason}});
}

// --- Items -----------------------------------------------------------------------------------------------------------

// Whether an item stands in the game now. One whose time to come back has come begins anew.
bool IsThere(const Offered& offer, Kept& item) {
  if (std::max(item.started, item.closed) > now) {  // the clock was ahead
    // Without this an item closed at 5000 would stay away far too long once the clock says 1000.
    // Now its time to come back counts from 1000.
    item.started = std::min(item.started, now);
    item.closed = std::min(item.closed, now);
    Remember();
  }
  if (player_level < offer.from_level) return false;
  if (offer.runs_at_once && offer.item.countdown <= 0) return false;  // over before it is seen
  if (offer.runs_at_once && !item.closed) {
    if (!item.started) {
      item.started = now;
      Remember();
    }
    // The end is the moment when the countdown ran out, not when somebody looked. Started at 1000
    // with a countdown of 100 and 50 until it returns, the item closes at 1100 and is back from
    // 1150 on. It need not be saved here, since it follows again from the start.
    if (now >= item.started + offer.item.countdown) item.closed = item.started + offer.item.countdown;
  }
  if (!item.closed) return true;
  if (offer.again <= 0 || now < item.closed + offer.again) return false;
  // Clears the extra text along with the moments. The second round ends there, because an item
  // without a closing moment either simply stands or starts its countdown now.
  item = {};
  return IsThere(offer, item);
}

Item ReadItem(const std::string& node, const Json& written) {
  Item item{.node = node,
            .infos = written.value("infos", Details()),
            .price = written.value("price", ""),
            .countdown = written.value("countdown", int64_t{0})};
  const Json goods = written.value("goods", Json::object()), parts = written.value("parts", Json::array());
  for (const auto& [name, count] : goods.items()) {
    // Counts may be written as text or as numbers; dump alone would leave the quotes around a
    // text.
    item.goods.emplace_back(name, count.is_string() ? count.get<std::string>() : count.dump());
  }
  for (const Json& part : parts) {
    // The number of parts so far is the index of the new one, so the parts of "pack" are "pack/0"
    // and "pack/1", the form that FindItem takes apart.
    item.parts.push_back(ReadItem(node + "/" + std::to_string(item.parts.size()), part));
  }
  return item;
}

// What is offered for one level stays until the next one begins: nobody has to hurry.
void FollowLevels(const Call& call) {
  for (const auto& [node, offer] : offered) {
    if (!offer.one_level) continue;
    // Showing it again in the same level moves the start to now.
    if (call.operation == "ActionShow" && call.details.at("node") == node) StartCountdown(node);
    if (call.operation != "onLvStart" || !kept[node].started) continue;
    // It counts as closed from when it was seen, so seen at 500 and with 300 until it returns, it
    // is there again for a level that begins at 900. The start becomes 0, and items not seen since
    // are left alone by the next level.
    kept[node] = {.closed = kept[node].started};
    Remember();
  }
}

// --- Orders and ads --------------------------------------------------------------------------------------------------

std::string NewReceipt() {
  std::random_device chance;
  char text[20];
  std::snprintf(text, sizeof text, "%08x%08x", chance(), chance());
  return text;
}

// Who is asked to sell or show something does it at once when a script laid down how it ends: 1 well, 0 not.
void ActAsLaidDown(const Call& call) {
  auto detail = [&](const char* name) { return call.details.contains(name) ? call.details.at(name) : ""; };
  bool sale = !detail("product").empty();
  // The script can answer for one node, product or page; the general answer for the operation
  // counts only when there is none.
  std::string about = call.operation == "ActionClick" ? detail("node") : sale ? detail("product") : detail("page");
  std::string end = Ask(call.operation, about);
  if (end.empty()) end = Ask(call.operation);
  // Without an answer no news follows, and the call stays open.
  if (end.empty()) return;
  if (call.operation == "AdNgsShow") {
    if (end == "0") return;
    Say("InterstitialStart", {{"page", about}});
    Say("InterstitialEnd", {{"page", about}});
  } else if (sale) {
    Say(end == "0" ? "Refused" : "Paid", call.details);
  } else {
    // A click without a product comes here too. The script's answer is passed on as it is and
    // tells whether the video was seen to its end.
    Say("VideoStart");
    Say("VideoEnd", {{"complete", end}});
  }
}

}  // namespace

// --- Questions and news ----------------------------------------------------------------------------------------------

std::string Ask(const std::string& operation, const std::string& argument) {
  auto it = answers.find({operation, argument});
  if (it != answers.end()) return it->second;
  // Prices need no script: a product without an answer costs its own name behind a dollar sign.
  return operation == "IapGetPrice" ? "$" + argument : "";
}

int AskNumber(const std::string& operation, const std::string& argument) {
  // An empty answer or one that is no number gives 0.
  return std::atoi(Ask(operation, argument).c_str());
}

void Tell(const std::string& operation, Details details) {
  Call call{operation, std::move(details)};
  // The level is taken over before anything else, so that listeners who look up items already get
  // those of the new level.
  if (auto level = call.details.find("current_level"); level != call.details.end()) {
    player_level = std::atoi(level->second.c_str());
    Remember();
  }
  FollowLevels(call);
  for (const auto& listener : listeners) listener(call);
  if (operation == "OrderFinished") {
    // A confirmed order is dropped from the file as well, or Open would announce it again.
    if (std::erase_if(orders, [&](Details& order) { return order["receipt"] == call.details["receipt"]; })) Remember();
  } else if (operation == "Purchase" || operation == "ActionClick" || operation == "AdNgsShow" ||
             operation == "AdVideoShow") {
    ActAsLaidDown(call);
  }
}

std::vector<Call> TakeNews() { return std::exchange(news, {}); }

void Say(const std::string& what, Details details) {
  if (what == "Paid") {
    // The receipt is what an order is confirmed by, so one without it gets its own. An order told
    // twice replaces its earlier entry, and it is saved before the game can hear of it. Other news
    // writes nothing, which lets Remember report trouble through here without going in circles.
    if (details["receipt"].empty()) details["receipt"] = NewReceipt();
    std::erase_if(orders, [&](Details& order) { return order["receipt"] == details["receipt"]; });
    orders.push_back(details);
    Remember();
  }
  news.push_back({what, std::move(details)});
}

void Answer(const std::string& operation, const std::string& argument, const std::string& answer) {
  answers[{operation, argument}] = answer;
}

// Listeners are never taken out again, so whatever one captures has to live as long as calls are
// told.
void Listen(std::function<void(const Call&)> listener) { listeners.push_back(std::move(listener)); }
void SetTime(int64_t time) { now = time; }

// --- Items -----------------------------------------------------------------------------------------------------------

std::string Item::Info(const std::string& name) const {
  auto found = infos.find(name);
  return found == infos.end() ? "" : found->second;
}

// The result points into the offers, which are never removed; it holds until Read replaces that
// item. Looking an item up can also start its countdown or renew it.
const Item* FindItem(const std::string& node) {
  if (node.empty()) return nullptr;
  if (size_t slash = node.find('/'); slash != std::string::npos) {
    // A part is there only as long as its whole is.
    const Item* whole = FindItem(node.substr(0, slash));
    size_t number = std::strtoul(node.c_str() + slash + 1, nullptr, 10);
    return whole && number < whole->parts.size() ? &whole->parts[number] : nullptr;
  }
  // A scripted answer goes before the offers: an empty one hides the item, any other makes a bare
  // item if none is offered under that name.
  if (auto answer = answers.find({"GetOPSItem", node}); answer != answers.end()) {
    if (answer->second.empty()) return nullptr;
    offered.try_emplace(node, Offered{.item = {.node = node}});
  }
  auto found = offered.find(node);
  if (found == offered.end() || !IsThere(found->second, kept[node])) return nullptr;
  found->second.item.extra = kept[node].extra;
  return &found->second.item;
}

std::vector<const Item*> PopItems() {
  constexpr int64_t kDay = 24 * 3600;
  std::vector<const Item*> items;
  for (const auto& [node, offer] : offered) {
    if (!offer.pops || !FindItem(node)) continue;
    auto [last, first] = greeted.try_emplace(node, now);
    // An item pops up again after a day, so one greeted at 1000 returns at 87400. A clock set back
    // behind the last greeting lets it pop up at once.
    if (!first && now >= last->second && now < last->second + kDay) continue;
    last->second = now;
    items.push_back(&offer.item);
  }
  return items;
}

void Keep(const std::string& node, const std::string& extra) {
  kept[node].extra = extra;
  Remember();
}

void StartCountdown(const std::string& node) {
  kept[node].started = now;
  Remember();
}

int64_t SecondsLeft(const std::string& node) {
  // Has to come before the start is read, because the lookup may set it. Started at 1000 with a
  // countdown of 300, an item has 100 seconds left at 1200; 0 also stands for one that has not
  // started.
  const Item* item = FindItem(node);
  int64_t started = kept[node].started;
  return item && started ? std::max<int64_t>(0, started + item->countdown - now) : 0;
}

void Close(const std::string& node) {
  // Replaces the whole record, so the start and the extra text go too.
  kept[node] = {.closed = now};
  Remember();
}

// --- Files -----------------------------------------------------------------------------------------------------------

void Forget() {
  // Offers, answers and the player's level stay, and the file is made anew by the next Remember.
  kept.clear();
  orders.clear();
  std::error_code error;
  if (!state_file.empty()) std::filesystem::remove(state_file, error);
}

void Open(const std::string& file) {
  // Clears what belonged to the previous file; offers, answers and listeners stay.
  kept.clear();
  greeted.clear();
  orders.clear();
  news.clear();
  player_level = 0;
  state_file = file;
  std::ifstream in(file);
  std::string damage;
  for (std::string line; std::getline(in, line);) {
    try {
      ReadRecord(Json::parse(line));
    } catch (const Json::exception& error) {
      // Reading goes on after a bad line, and the last damage found is the one reported.
      damage = error.what();
    }
  }
  // A file that is not there also fails without reaching an end, but that is just a first start
  // and no damage.
  if (!in.eof() && std::filesystem::exists(file)) damage = "it cannot be read to its end";
  if (!damage.empty()) {
    // The damaged file is put aside before Remember writes back only the records that could be
    // read.
    SetAside(damage);
    Remember();
  }
  // Paid orders that the game never confirmed are announced again, so a purchase survives a run
  // that ended too early.
  for (const Details& order : orders) news.push_back({"Paid", order});
}

bool Read(const std::string& text) try {
  const Json file = Json::parse(text, nullptr, true, true);
  const Json written_items = file.value("items", Json::object());
  // Gathered apart first, so that a file with a mistake in it changes neither offers nor answers.
  std::map<std::string, Offered> items;
  for (const auto& [node, written] : written_items.items()) {
    items[node] = {.item = ReadItem(node, written),
                   .pops = written.value("pops", false),
                   .runs_at_once = written.value("runsAtOnce", false),
                   .again = written.value("again", int64_t{0}),
                   .from_level = written.value("fromLevel", 0),
                   .one_level = written.value("oneLevel", false)};
  }
  auto laid_down = file.value("answers", Details());
  for (const auto& [operation, answer] : laid_down) Answer(operation, "", answer);
  // Files add up: a later one replaces items of the same name and leaves the others.
  for (auto& [node, offer] : items) offered[node] = std::move(offer);
  return true;
} catch (const Json::exception&) {
  return false;
}

}  // namespace publisher
