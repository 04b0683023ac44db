// The plain requests of HttpTools, which wait for their answer.
#include <curl/curl.h>

#include "game/backend/client/http_tools.h"

namespace HttpTools {
namespace {

constexpr char kForm[] = "application/x-www-form-urlencoded;charset=UTF-8";
constexpr char kJson[] = "application/json; charset=UTF-8";

// Line breaks are taken out after joining, so neither the name nor the value can bring one in.
std::string Header(const std::string& name, const std::string& value) {
  std::string line = name + ": " + value;
  std::erase_if(line, [](char c) { return c == '\r' || c == '\n'; });  // they would begin another header
  return line;
}

// Leaves a failure in the reply's error: HttpGet turns it into an exception, ALHttpRequest into
// its result.
HttpReply Ask(const std::string& url, const std::string& verb, const std::string& body, int seconds) {
  HttpCall call;
  call.url = url;
  call.method = verb;
  call.headers = {Header("Content-Type", kJson), Header("Accept", kJson)};
  call.body = body;
  call.seconds = seconds;
  return Exchange(std::move(call));
}

}  // namespace

std::string UrlEncoded(const std::string& text) {
  // The length is passed, so a zero byte inside the text is encoded too. With length 0 curl
  // measures the string itself, and an empty text stays empty.
  char* encoded = curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size()));
  std::string result = encoded ? encoded : "";
  curl_free(encoded);
  return result;
}

std::string FormatGetParametersToUrl(const std::string& url, const Parameters& parameters) {
  std::string result = url + (url.find('?') == url.npos ? "?" : "");
  // Empty before the first pair only: a=1 and b=2 are joined as a=1&b=2, and a space in a name or
  // value becomes %20.
  const char* between = "";
  for (const auto& [name, value] : parameters) {
    result += between + UrlEncoded(name) + "=" + UrlEncoded(value);
    between = "&";
  }
  return result;
}

HttpReply HttpRequest(const std::string& getOrPost, const std::string& url, const Parameters& headers,
                      const Parameters& parameters, const std::string& contentType) {
  if (url.empty()) throw std::invalid_argument("url");
  const bool get = getOrPost == "GET";
  HttpCall call;
  call.method = getOrPost;
  // Without parameters the address stays as it is; formatting it could still append a question
  // mark.
  call.url = get && !parameters.empty() ? FormatGetParametersToUrl(url, parameters) : url;
  call.http_1_0 = curl_strnequal(url.c_str(), "https", 5) != 0;
  call.headers = {Header("Content-Type", contentType.empty() ? kForm : contentType)};
  for (const auto& [name, value] : headers) {
    // A content type among the caller's headers, in whatever case, replaces the first entry
    // instead of adding a second. Content-Type must therefore stay at the front of the list.
    const bool type = curl_strequal(name.c_str(), "content-type") != 0;
    (type ? call.headers.front() : call.headers.emplace_back()) = Header(name, value);
  }
  if (!get && !parameters.empty()) call.body = FormatPostParameters(parameters, contentType);
  HttpReply reply = Exchange(std::move(call));
  // Only a failed exchange throws here. A reply with status 404 is returned for the caller to
  // judge, whereas HttpGet throws from 400 on.
  if (!reply.error.empty()) throw std::runtime_error(reply.error);
  return reply;
}

std::string HttpGet(const std::string& url) {
  const HttpReply reply = Ask(url, "GET", "", 0);
  if (!reply.error.empty()) throw std::runtime_error(reply.error);
  if (reply.status >= 400) throw std::runtime_error("status " + std::to_string(reply.status));
  return reply.body;
}

std::string ALHttpGet(const std::string& url, const std::string& postVars) { return HttpGet(url + "?" + postVars); }

std::string HttpPost(const std::string& url, const std::string& postDataStr) {
  return ALHttpRequest(url, "POST", postDataStr);
}

std::string ALHttpRequest(const std::string& url, const std::string& verb, const std::string& postDataStr) {
  const HttpReply reply = Ask(url, verb, postDataStr, 600);
  return reply.error.empty() ? reply.body : reply.error;
}

}  // namespace HttpTools
