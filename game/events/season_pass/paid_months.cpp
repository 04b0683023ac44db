#include "game/events/season_pass/paid_months.h"

#include <algorithm>
#include <set>
#include <sstream>
#include <string>
#include <vector>

#include "engine/data/store.h"
#include "game/core/real_time.h"
#include "game/state/timed_activity.h"

namespace PaidMonths {
namespace {

constexpr char kPaid[] = "SeasonPass_Paid";    // how many passes, ever
constexpr char kSeen[] = "SeasonPass_Months";  // three numbers for each month

struct Month {
  int64_t end = 0, seen = 0;  // in ticks; when it was seen last
  bool pass = false;
};
using Months = std::vector<Month>;

Months Read() {
  Months months;
  std::istringstream text(engine::store::Text(kSeen));
  for (Month month; text >> month.end >> month.seen >> month.pass;) months.push_back(month);
  return months;
}

void Keep(const Months& months) {
  std::ostringstream text;
  for (const Month& month : months) text << month.end << ' ' << month.seen << ' ' << month.pass << ' ';
  engine::store::SetText(kSeen, text.str());
}

// Those that have really been, if it is `now`: each was seen later than the one before, and the game was there.
Months Past(const Months& months, int64_t now) {
  Months past;
  for (const Month& month : months) {
    if (month.end <= RealTime::kMade.ticks || month.seen > now) continue;
    if (past.empty() || month.seen >= past.back().seen) past.push_back(month);
  }
  return past;
}

std::set<int64_t> WithPass(const Months& months) {
  std::set<int64_t> ends;
  for (const Month& month : months) {
    if (month.pass) ends.insert(month.end);
  }
  return ends;
}

}  // namespace

// Former versions knew the running season, when the last one with a pass was over, and how many are owed.
void Start() {
  constexpr char kLast[] = "SeasonPass_Last", kOwed[] = "SeasonPass_Owed";
  if (engine::store::Has(kSeen)) return;
  Months months;
  if (int64_t last = engine::store::Int(kLast)) months.push_back({last, last, true});
  const int64_t end = PrefsStore::GetStoredTime(cv_Z4K9SeasonEndTime).ticks;
  if (PrefsStore::GetBool(cv_Z4K9SeasonPassState)) months.push_back({end, end, true});
  engine::store::SetInt(kPaid, engine::store::Int(kOwed) + std::ssize(months));
  Keep(months);
}

void Pay() { engine::store::SetInt(kPaid, engine::store::Int(kPaid) + 1); }

bool Has(DateTime end, DateTime now) {
  Months months = Read();
  if (!months.empty() && months.back().end < end.ticks) months = Past(months, now.ticks);
  if (months.empty() || months.back().end != end.ticks || now + kFlight < DateTime{months.back().seen}) {
    months.push_back({end.ticks, now.ticks});
  }
  Month& month = months.back();
  month.seen = std::max(month.seen, now.ticks);
  const std::set<int64_t> used = WithPass(Past(months, month.seen));
  month.pass = month.pass || used.contains(end.ticks) || engine::store::Int(kPaid) > std::ssize(used);
  Keep(months);
  return month.pass;
}

}  // namespace PaidMonths
