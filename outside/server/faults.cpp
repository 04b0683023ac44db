/*
 * Keeps the faults that were ordered and spoils replies by them. Take picks the faults for one
 * call by its path, and WriteBroken applies those kinds that change the reply's bytes; the other
 * kinds are left to the caller. WaitToGo blocks its caller while the hold fits the path. One mutex
 * guards the faults and the hold.
 */
#include "outside/server/faults.h"

#include <algorithm>

namespace server {
namespace {

constexpr char kMillionItems[] = "\xdd\x00\x0f\x42\x40", kMillionPairs[] = "\xdf\x00\x0f\x42\x40";

// The first list or map inside gets a wrong header before its own items. False when there is none.
bool Inflate(List& values, size_t from) {
  for (size_t i = from; i < values.size(); ++i) {
    if (List* list = std::get_if<List>(&values[i].is)) {
      // The search goes down first, so of nested lists the innermost gets the wrong header: in
      // [[[1]]] it is [1]. Maps are not searched.
      if (Inflate(*list, 0)) return true;
      values[i] = Run{*list, std::string(kMillionItems, 5)};
      return true;
    }
    if (Map* map = std::get_if<Map>(&values[i].is)) {
      Run run{{}, std::string(kMillionPairs, 5)};
      for (auto& [key, value] : map->pairs) run.items.insert(run.items.end(), {key, value});
      values[i] = std::move(run);
      return true;
    }
  }
  return false;
}

}  // namespace

void Faults::Add(Fault fault) {
  std::lock_guard lock(mutex_);
  faults_.push_back(std::move(fault));
}

void Faults::Clear() {
  std::lock_guard lock(mutex_);
  faults_.clear();
}

std::vector<Fault> Faults::Take(const std::string& path) {
  std::lock_guard lock(mutex_);
  std::vector<Fault> hits;
  for (Fault& fault : faults_) {
    if (path.find(fault.at) == std::string::npos) continue;
    hits.push_back(fault);
    --fault.times;
  }
  std::erase_if(faults_, [](const Fault& fault) { return fault.times <= 0; });
  return hits;
}

void Faults::Hold(const std::string& at) {
  std::lock_guard lock(mutex_);
  hold_at_ = at;
}

void Faults::Go() {
  std::lock_guard lock(mutex_);
  hold_at_.reset();
  go_.notify_all();
}

void Faults::WaitToGo(const std::string& path) {
  std::unique_lock lock(mutex_);
  // Counted under the mutex, which only a real wait lets go of, so Held never sees a call that
  // passes straight through.
  ++held_;
  go_.wait(lock, [&] { return !hold_at_ || path.find(*hold_at_) == std::string::npos; });
  --held_;
}

int Faults::Held() {
  std::lock_guard lock(mutex_);
  return held_;
}

std::string WriteBroken(List reply, const std::vector<Fault>& faults) {
  auto has = [&](Fault::Kind kind) {
    return std::ranges::any_of(faults, [&](const Fault& f) { return f.kind == kind; });
  };
  if (has(Fault::kShort)) reply.resize(1);
  if (has(Fault::kType) && reply.size() > 1) {
    reply[1] = std::holds_alternative<Map>(reply[1].is) ? Value("no map") : Value(Map{});
  }
  // The code at index 0 is skipped. Without a list or map after it, the whole reply gets the wrong
  // header.
  if (has(Fault::kMillion) && !Inflate(reply, 1)) reply = {Run{reply, std::string(kMillionItems, 5)}};
  std::string bytes = Write(reply);
  if (has(Fault::kLong)) bytes += Write({"and", "more"});
  if (has(Fault::kCut)) bytes.resize(bytes.size() / 2);
  return bytes;
}

}  // namespace server
