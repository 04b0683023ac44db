/*
 * Sends records, save archives and archive queries through StartExchange and hands the results
 * back by callback. Post scrambles a record with the key from the settings and undoes the reply
 * with the same key, so it needs Init first; upload and download do not look at the settings. Two
 * shared times, last_answer and silent_until, let Post refuse a request at once while the server
 * is taken to be silent. An upload streams its file between two texts prepared beforehand, and a
 * download passes the bytes on to the caller's sink.
 */
#include "game/backend/client/http_tools.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <filesystem>
#include <fstream>

#include "engine/data/clock.h"
#include "engine/data/digest.h"
#include "engine/data/words.h"
#include "game/backend/client/json_text.h"
#include "game/backend/client/sdk_config.h"

namespace HttpTools {
namespace {

// Hides bodies from idle eyes, and undoes itself.
std::string Encode(std::string data, uint8_t key) {
  for (char& byte : data) byte = static_cast<char>(byte ^ key);
  return data;
}

// The text so far tells whether a separator is due, since a written pair holds at least its colon
// or equals sign. The pair a and 1 becomes {"a":"1"} or a=1, so a number turns into a JSON string.
// No pairs give {} or an empty text.
std::string Joined(const Parameters& parameters, bool json) {
  std::string text;
  for (const auto& [name, value] : parameters) {
    if (json) {
      text += (text.empty() ? "" : ",") + JsonText(name) + ":" + (IsJsonObject(value) ? value : JsonText(value));
    } else {
      text += (text.empty() ? "" : "&") + name + "=" + UrlEncoded(value);
    }
  }
  return json ? "{" + text + "}" : text;
}

// A quotation mark or line break in a name would end its header.
std::string HeaderText(const std::string& text) {
  std::string safe;
  for (char c : text) safe += c == '"' ? "%22" : c == '\r' ? "%0D" : c == '\n' ? "%0A" : std::string(1, c);
  return safe;
}

// A form with one file in it, read while it is sent.
struct Form {
  std::string head, tail;
  std::ifstream file;
  size_t file_size = 0, at = 0;

  // Copies the next bytes from the part in which `at` lies, and stays inside that part even if
  // room is left. With a head of 100 bytes, a file of 50 and a tail of 30, positions 0 to 99 come
  // from the head, 100 to 149 from the file and 150 to 179 from the tail; at 180 it returns 0.
  size_t Give(char* to, size_t room) {
    auto from = [&](const std::string& text, size_t start) { return text.copy(to, room, at - start); };
    const size_t file_end = head.size() + file_size;
    size_t given = 0;
    if (at < head.size()) {
      given = from(head, 0);
    } else if (at < file_end) {
      file.read(to, static_cast<std::streamsize>(std::min(room, file_end - at)));
      given = file.gcount() > 0 ? static_cast<size_t>(file.gcount()) : HttpCall::kGiveUp;  // the file was cut short
    } else {
      given = from(tail, file_end);
    }
    at += given;
    return given;
  }
};

// Requests that change something wait for one another. When nobody has answered for as long as one may take, those that
// follow at once have no chance either: whoever waits for the last of them does not wait for each before it.
using Time = std::chrono::steady_clock;
// Atomic, because completions write them on the worker while Post reads silent_until on its
// caller's thread. Both start at the clock's epoch, so the first request is not held back.
std::atomic<Time::time_point> last_answer{Time::time_point()}, silent_until{Time::time_point()};

// A failure counts as silence only if it used more than nine tenths of its time and no answer came
// since it was asked. With 15 seconds allowed, a failure after 14 blocks requests for 1.5 seconds,
// while one after 2 changes nothing. The HTTP status plays no part: an error status is an answer
// too.
void NoteSilence(const HttpReply& reply, Time::time_point asked, std::chrono::milliseconds allowed) {
  const auto now = Time::now();
  if (reply.error.empty()) {
    last_answer = now;
  } else if (last_answer.load() < asked && now - asked > allowed * 9 / 10) {
    silent_until = now + allowed / 10;
  }
}

}  // namespace

void LogDisabled(const std::string& why) { HaldorSdk::Log("### Network is disable:" + why); }

void Post(const std::string& url, const std::string& bytes, std::function<void(const std::string*)> done) {
  const auto config = HaldorSdk::GetSDKConfig();
  if (!config) {
    HaldorSdk::Log("### SDK is not init.Please call HaldorSdk.init() when launch application");
    return done(nullptr);
  }
  // Copied into the completion, so the reply is decoded with the key of its own request even if
  // the settings change meanwhile.
  const uint8_t key = config->scramblingKey;
  HttpCall call;
  call.url = url;
  call.headers = {"Content-Type: application/x-msgpack"};
  call.body = Encode(bytes, key);
  call.seconds = config->requestTimeOutSecond > 0 ? config->requestTimeOutSecond : 15;
  const auto asked = Time::now();
  if (asked < silent_until.load()) {
    LogDisabled("nobody answers");
    return done(nullptr);
  }
  const std::chrono::seconds allowed(call.seconds);
  StartExchange(std::move(call), [done = std::move(done), key, asked, allowed](HttpReply reply) {
    NoteSilence(reply, asked, allowed);
    if (!reply.error.empty()) LogDisabled(reply.error);
    if (!reply.error.empty() || reply.status < 200 || reply.status > 299) return done(nullptr);
    const std::string bytes = Encode(std::move(reply.body), key);
    done(&bytes);
  });
}

bool Upload_Request(const std::string& url, const std::string& filePath, const std::string& fileName,
                    const std::string& userId, const std::string& projectId, const std::string& uploadCode,
                    std::function<void(std::string)> done) {
  HaldorSdk::Log("### UploadArchive start reading archive file...");
  auto form = std::make_shared<Form>();
  std::error_code missing;
  // The two names are joined without a separator, so filePath must end with one. The error code
  // keeps a missing file from throwing; the function then returns false and never calls `done`.
  form->file_size = std::filesystem::file_size(filePath + fileName, missing);
  form->file.open(filePath + fileName, std::ios::binary);
  if (missing || !form->file) return false;

  // Room for the 16 hexadecimal digits of a 64-bit number and the closing zero.
  char boundary[17];
  std::snprintf(boundary, sizeof boundary, "%llx", static_cast<unsigned long long>(engine::TheClock().LocalTicks()));
  const std::string part = "--" + std::string(boundary) + "\r\nContent-Disposition: form-data; name=";
  form->head = part + "\"file\"; filename=\"" + HeaderText(fileName) + "\"\r\n\r\n";
  const Parameters fields = {{"userId", userId}, {"projectId", projectId}, {"uploadCode", uploadCode}};
  for (const auto& [name, value] : fields) form->tail += "\r\n" + part + "\"" + name + "\"\r\n\r\n" + value;
  form->tail += "\r\n--" + std::string(boundary) + "--";

  HttpCall call;
  call.url = url;
  call.headers = {"Content-Type: multipart/form-data; boundary=" + std::string(boundary)};
  // Must equal what Give hands out in all, so head and tail have to be finished before this sum.
  call.length = static_cast<int64_t>(form->head.size() + form->file_size + form->tail.size());
  call.source = [form](char* to, size_t room) { return form->Give(to, room); };
  HaldorSdk::Log("### UploadArchive start send request...");
  StartExchange(std::move(call), [done = std::move(done)](HttpReply reply) {
    std::string line;
    if (reply.error.empty() && reply.status < 400) {
      HaldorSdk::Log("### UploadArchive start parse response...");
      // Without a line break the search gives npos, and the whole body is the line.
      line = reply.body.substr(0, reply.body.find_first_of("\r\n"));
    } else {
      HaldorSdk::Log("### UploadArchive error..." +
                     (reply.error.empty() ? "status " + std::to_string(reply.status) : reply.error));
    }
    HaldorSdk::Log("### UploadArchive close steam...");
    done(std::move(line));
  });
  return true;
}

void Download_Archive(const std::string& url, const Parameters& param,
                      std::function<bool(const HttpReply&, std::string_view)> sink,
                      std::function<void(HttpReply)> done) {
  HttpCall call;
  call.url = url;
  call.headers = {"Content-Type: application/json"};
  call.body = FormatPostParameters(param, "application/json");
  call.sink = std::move(sink);
  StartExchange(std::move(call), std::move(done));
}

std::string FormatPostParameters(const Parameters& parameters, const std::string& contentType) {
  std::string type = contentType;
  // For a blank type the search gives npos and everything is erased; the next step then adds 1 to
  // npos, which is 0, and erases nothing more. The comparison is exact but for case, so a type
  // with a charset behind it yields a form.
  type.erase(0, type.find_first_not_of(" \t"));
  type.erase(type.find_last_not_of(" \t") + 1);
  const bool json = engine::LowerCase(type) == "application/json";

  Parameters shown = parameters;  // who knows a player's id can play as that player
  for (auto& [name, value] : shown) {
    if (name == "userId") value = engine::Md5Hex(value);
  }
  HaldorSdk::Log("### sendContext:" + Joined(shown, json));
  return Joined(parameters, json);
}

}  // namespace HttpTools
