// The publisher's game services as the game meets them on this machine: ads, store, analytics, remote settings,
// messages to the player's phone. Nobody is behind them: they answer what a file or a script has laid down, else
// nothing, and remember between two starts what a publisher would.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

namespace publisher {

using Details = std::map<std::string, std::string>;
struct Call {
  std::string operation;
  Details details;
};

// Questions are answered with a text, "" when nothing is laid down. The argument names what is asked about, if
// anything.
std::string Ask(const std::string& operation, const std::string& argument = {});
int AskNumber(const std::string& operation, const std::string& argument = {});
void Tell(const std::string& operation, Details details = {});

// What happened since the last call, in order. Once a frame.
//   VideoStart network=admob · VideoEnd complete=1 [amount=0.02, what it earned in dollars]
//   InterstitialStart, InterstitialEnd page=n_lvComplete [amount=…] · AdTap
//   Paid receipt=… product=BuyCoin1 [scene=Main], or node=ps_piggyBank in place of the product
//   Refused product=BuyCoin1, or node=…
//   Unread count=2       messages of the support chat
//   Trouble text=…       with the publisher's own files
// A paid order comes again at every start until the game has told "OrderFinished" with its receipt.
std::vector<Call> TakeNews();

// What the publisher puts into the game from afar: an offer, a place for a video.
struct Item {
  std::string node;  // its name; a part's is "ps_singleChoice/2"
  Details infos;
  std::vector<std::pair<std::string, std::string>> goods;  // "magnet", "3": in the publisher's order
  std::string price;                                       // "4.99"; empty: the game's own
  std::string extra;                                       // a text that the game keeps with it
  int64_t countdown = 0;                                   // seconds that it runs once started
  std::vector<Item> parts;

  std::string Info(const std::string& name) const;  // empty when it has none of that name
};
// Valid until the next frame. None: not offered now.
const Item* FindItem(const std::string& node);
std::vector<const Item*> PopItems();  // that greet the player who comes home: once in a run, or a day
void Keep(const std::string& node, const std::string& extra);
void StartCountdown(const std::string& node);
int64_t SecondsLeft(const std::string& node);  // 0 when no countdown runs
void Close(const std::string& node);           // it comes back later and empty, or not at all

// The game's clock, in seconds since 1970: a script may set it. Countdowns go by it.
void SetTime(int64_t now);

// --- For the start, tests and scripts --------------------------------------------------------------------------------

// Where it remembers: extra texts, countdowns, orders that are paid and not delivered yet. Without one it forgets.
void Open(const std::string& state_file);
void Forget();  // all of that, also what the file holds
// Answers and items as assets/publisher.json writes them, added to what is there. False, and nothing changes, when the
// text cannot be read.
bool Read(const std::string& text);

void Answer(const std::string& operation, const std::string& argument, const std::string& answer);
void Say(const std::string& news, Details details = {});
// Hears all that the publisher is told.
void Listen(std::function<void(const Call&)> listener);

}  // namespace publisher
