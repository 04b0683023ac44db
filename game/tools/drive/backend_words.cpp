// The online backend as the game's wrapper sees it: calls and what they brought, also where no screen shows it yet.
#include "game/tools/drive/backend_words.h"

#include <functional>
#include <map>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/task_runner.h"
#include "game/tools/drive/drive.h"

namespace drive {
namespace {

Orvane_BackendMgr& Backend() { return Orvane_BackendMgr::Instance(); }

// What the last call answered, of those that answer.
std::string answer;

const std::map<std::string, std::function<engine::Task(const Words&)>> kOperations = {
    {"Login", [](const Words&) { return Backend().Login(HaldorDefine::LoginType::Device, true); }},
    {"LoadStrategy", [](const Words&) { return Backend().LoadStrategy(true); }},
    {"QueryServerTime", [](const Words&) { return Backend().QueryServerTime(true); }},
    {"ValidateTime",
     [](const Words&) { return Backend().ValidateTime(true, [](bool valid) { answer = valid ? "true" : "false"; }); }},
};

// Waits for the end of the call, but not for a reply that is held back.
std::string Call(const Words& words) {
  auto operation = kOperations.find(words.at(0));
  if (operation == kOperations.end()) throw Failure("no such operation: " + words[0]);
  answer.clear();
  engine::TaskHandle call = PersistentTaskHost::GetInstance().tasks.Start(operation->second(words));
  for (int frame = 0; frame < 60 && call.Running(); ++frame) PlayFrame();
  return answer;
}

}  // namespace

void AddBackendWords() {
  AddCommand("backend", [](const Words& w) { Print(Call(w)); });
  AddCondition("backend", [](const Words& w) { return Compare(Call(w), w.at(w.size() - 2), w.back()); });
}

}  // namespace drive
