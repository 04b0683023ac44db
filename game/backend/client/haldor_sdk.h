// The client of the online backend: its start and its log. The operations stand beside the records that they exchange:
// account.h, launch.h, ranks.h, groups.h, senior_groups.h, team_events.h, teams.h, team_board.h, mail.h.
//
// Every operation sends at once, beside the game, and is answered in the frame's step "replies" with its reply record,
// or without one when the backend could not be asked or understood. It never judges the reply's code and never repeats
// or orders requests. A request that cannot be written, because a text in it is missing, fails. Main thread only; the
// log is for every thread.
#pragma once

#include <functional>
#include <memory>
#include <string>

struct SdkConfig;

namespace HaldorSdk {

void Init(std::shared_ptr<SdkConfig> sdkConfig);  // again with other settings: for the requests that follow
bool IsInit();
std::shared_ptr<SdkConfig> GetSDKConfig();  // null before Init
void refreshSdkConfig();                    // the base label anew, after the settings were changed

// One line to standard output and to the handlers. Handlers only ever run on the main thread: what a worker has to say
// reaches them in the step "replies".
void Log(const std::string& content);
void SetLogStatus(bool isOn);
using LogEventHandle = std::function<void(const std::string&)>;
int RegisterLogEventHandleFunc(LogEventHandle callback);  // a number to remove it by
void RemoveLogEventHandleFunc(int number);

}  // namespace HaldorSdk
