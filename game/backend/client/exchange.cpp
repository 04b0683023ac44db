/*
 * Runs HTTP exchanges with libcurl on one worker thread. StartExchange wraps a call in a Transfer
 * and queues it in waiting_; the worker moves up to kExchangesAtOnce of them into running_, lets
 * curl drive them together and hands each reply to done through End. While the worker runs, mutex_
 * guards waiting_ and ending_, and running_ is the worker's alone. Other threads change the shared
 * state first and then wake the worker from its poll. Exchange takes the same path and waits on a
 * promise.
 */
#include "game/backend/client/exchange.h"

#include <curl/curl.h>
#include <pthread.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <csignal>
#include <deque>
#include <future>
#include <memory>
#include <mutex>
#include <thread>

#include "engine/data/words.h"

// GiveBody passes the source's result straight to curl, so kGiveUp must equal curl's abort value;
// the check lets the header do without curl.
static_assert(HttpCall::kGiveUp == CURL_READFUNC_ABORT);

namespace {

constexpr size_t kLargestReply = 4 << 20;  // the largest sound one is far below
constexpr long kSilenceSeconds = 30;       // without a byte, for exchanges without a time of their own

using Time = std::chrono::steady_clock;  // of the network, which no script can set

struct Transfer {
  HttpCall call;
  std::function<void(HttpReply)> done;
  HttpReply reply;
  Time::time_point asked = Time::now();
  CURL* handle = curl_easy_init();
  curl_slist* headers = nullptr;

  ~Transfer() {
    // The handle goes first, since it still points at the header list, which curl does not copy.
    curl_easy_cleanup(handle);
    curl_slist_free_all(headers);
  }
};

// curl hands over one whole header line at a time; the unnamed argument is an element size of 1.
size_t TakeHeader(char* data, size_t, size_t size, void* transfer) {
  std::string_view line(data, size);
  auto& headers = static_cast<Transfer*>(transfer)->reply.headers;
  if (line.starts_with("HTTP/")) headers.clear();  // those before were of an interim answer
  const size_t colon = line.find(':');
  if (colon != line.npos) {
    // When nothing follows the colon the search gives npos; min turns it into size, because substr
    // throws beyond the end.
    const size_t from = std::min(line.find_first_not_of(" \t", colon + 1), size);
    // For "Code: 200\r\n" from is 6 and the last character kept is at 8, so 9 - 6 = 3 characters
    // give "200", stored under "code".
    headers[engine::LowerCase(line.substr(0, colon))] = line.substr(from, line.find_last_not_of(" \t\r\n") + 1 - from);
  }
  return size;
}

size_t TakeBody(char* data, size_t, size_t size, void* transfer) {
  HttpReply& reply = static_cast<Transfer*>(transfer)->reply;
  const auto& sink = static_cast<Transfer*>(transfer)->call.sink;
  // With a sink nothing is collected and no size limit applies; its false becomes a write error,
  // on which curl ends the transfer.
  if (sink) return sink(reply, {data, size}) ? size : CURL_WRITEFUNC_ERROR;
  if (reply.body.size() + size > kLargestReply) return CURL_WRITEFUNC_ERROR;
  reply.body.append(data, size);
  return size;
}

size_t GiveBody(char* to, size_t, size_t room, void* transfer) {
  return static_cast<Transfer*>(transfer)->call.source(to, room);
}

void Prepare(Transfer& transfer, CURLSH* shared) {
  HttpCall& call = transfer.call;
  // A name with nothing after the colon makes curl leave out the header that it would add by
  // itself. Expect would otherwise let a larger post wait for an interim answer.
  for (const char* header : {"Expect:", "Accept:"}) transfer.headers = curl_slist_append(transfer.headers, header);
  for (const auto& header : call.headers) transfer.headers = curl_slist_append(transfer.headers, header.c_str());

  // curl_easy_setopt is variadic and converts nothing, so each value must already have the type
  // that its option expects, hence 1L and curl_off_t.
  auto set = [&](CURLoption option, auto value) { curl_easy_setopt(transfer.handle, option, value); };
  set(CURLOPT_PRIVATE, &transfer);
  set(CURLOPT_URL, call.url.c_str());
  set(CURLOPT_PROTOCOLS_STR, "http,https");
  set(CURLOPT_HTTPHEADER, transfer.headers);
  set(CURLOPT_HTTP_VERSION, long{call.http_1_0 ? CURL_HTTP_VERSION_1_0 : CURL_HTTP_VERSION_1_1});
  set(CURLOPT_SHARE, shared);
  set(CURLOPT_FORBID_REUSE, 1L);
  set(CURLOPT_NOPROXY, "localhost,127.0.0.1,::1");
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_QUICK_EXIT, 1L);  // a name that is still being looked up must not hold up the end
  if (call.seconds > 0) {
    // Time spent in the queue counts: of 10 seconds, after 4 of waiting, 6000 ms are left. At
    // least 1 is set, because curl takes 0 as no limit.
    const auto left = transfer.asked + std::chrono::seconds(call.seconds) - Time::now();
    set(CURLOPT_TIMEOUT_MS, std::max(1L, long{std::chrono::duration_cast<std::chrono::milliseconds>(left).count()}));
  } else {
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    set(CURLOPT_LOW_SPEED_TIME, kSilenceSeconds);
    set(CURLOPT_CONNECTTIMEOUT, kSilenceSeconds);
  }
  // A source is read piece by piece. Any other body is sent from call.body without a copy, so the
  // Transfer must keep the call until its handle is gone; the size is given because the bytes may
  // contain zeros.
  if (call.source) {
    set(CURLOPT_POST, 1L);
    set(CURLOPT_READFUNCTION, GiveBody);
    set(CURLOPT_READDATA, &transfer);
    set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t{call.length});
  } else if (call.method != "GET") {
    set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(call.body.size()));
    set(CURLOPT_POSTFIELDS, call.body.data());
  }
  // The options above make the request a POST; this changes only the method's name and keeps the
  // body.
  if (call.method != "GET" && call.method != "POST") set(CURLOPT_CUSTOMREQUEST, call.method.c_str());
  set(CURLOPT_HEADERFUNCTION, TakeHeader);
  set(CURLOPT_HEADERDATA, &transfer);
  set(CURLOPT_WRITEFUNCTION, TakeBody);
  set(CURLOPT_WRITEDATA, &transfer);
}

class Worker {
  static constexpr char kEnd[] = "the program ends", kNoNetwork[] = "there is no network";

 public:
  Worker() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi_ = curl_multi_init();
    shared_ = curl_share_init();  // https remembers its sessions, so that a new connection opens quickly
    curl_share_setopt(shared_, CURLSHOPT_SHARE, CURL_LOCK_DATA_SSL_SESSION);
    // Started last, because Run uses multi_ and shared_ at once.
    thread_ = std::thread([this] { Run(); });
  }
  ~Worker() {
    {
      std::lock_guard lock(mutex_);
      ending_ = true;
    }
    curl_multi_wakeup(multi_);
    thread_.join();
    // With the worker joined, this thread may end what is left. The running handles must be gone
    // before the multi and the share that they use are cleaned up.
    EndAll(kEnd);
    for (auto& transfer : waiting_) transfer->done({.error = kEnd});
    curl_multi_cleanup(multi_);
    curl_share_cleanup(shared_);
  }

  void SetNetwork(bool there) {
    network_ = there;
    curl_multi_wakeup(multi_);
  }

  void Add(std::unique_ptr<Transfer> transfer) {
    {
      std::lock_guard lock(mutex_);
      waiting_.push_back(std::move(transfer));
    }
    // curl remembers a wakeup that comes between two polls, so a transfer added while the worker
    // is busy does not wait for the next poll to run out.
    curl_multi_wakeup(multi_);
  }

 private:
  void Run() {
    sigset_t pipe;  // a connection that the other side closed is an error here, not the end of the game
    sigemptyset(&pipe);
    sigaddset(&pipe, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &pipe, nullptr);

    while (Collect()) {
      // With 8 waiting and no network, the first round ends 6 and the second 2; then running_ is
      // empty and the loop goes on to sleep in the poll.
      if (!network_ && !running_.empty()) {
        EndAll(kNoNetwork);
        continue;  // others may wait for their turn
      }
      int active = 0;
      curl_multi_perform(multi_, &active);
      int left = 0;
      bool ended = false;
      while (CURLMsg* message = curl_multi_info_read(multi_, &left)) {
        Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        // Copied before End, which removes the handle: curl's message is not valid after that.
        const CURLcode result = message->data.result;
        End(transfer, result == CURLE_OK ? "" : curl_easy_strerror(result));
        ended = true;  // the next in the queue may start
      }
      // The minute is only an upper limit; sockets, curl's own timers and wakeups end the sleep
      // earlier.
      if (!ended) curl_multi_poll(multi_, nullptr, 0, 60'000, nullptr);
    }
  }

  // Starts what waits, in the order in which it was asked for; false when the program ends.
  bool Collect() {
    std::lock_guard lock(mutex_);
    for (; !waiting_.empty() && running_.size() < kExchangesAtOnce; waiting_.pop_front()) {
      // curl keeps raw pointers to the Transfer. They stay valid when the vector grows, because
      // only the unique_ptr moves.
      running_.push_back(std::move(waiting_.front()));
      Prepare(*running_.back(), shared_);
      curl_multi_add_handle(multi_, running_.back()->handle);
    }
    return !ending_;
  }

  void EndAll(const char* error) {
    while (!running_.empty()) End(running_.back().get(), error);
  }

  void End(Transfer* transfer, const char* error) {
    auto place = std::find_if(running_.begin(), running_.end(), [&](auto& t) { return t.get() == transfer; });
    const std::unique_ptr<Transfer> ended = std::move(*place);
    running_.erase(place);
    curl_multi_remove_handle(multi_, ended->handle);
    // Stays 0 when no answer came.
    long status = 0;
    curl_easy_getinfo(ended->handle, CURLINFO_RESPONSE_CODE, &status);
    ended->reply.status = static_cast<int>(status);
    ended->reply.error = error;
    // Called without mutex_ held and after the transfer has left running_, so done can itself call
    // StartExchange.
    ended->done(std::move(ended->reply));
  }

  CURLM* multi_;
  CURLSH* shared_;
  std::mutex mutex_;
  bool ending_ = false;
  std::atomic<bool> network_ = true;
  std::deque<std::unique_ptr<Transfer>> waiting_;
  std::vector<std::unique_ptr<Transfer>> running_;  // of the worker
  std::thread thread_;
};

Worker& TheWorker() {
  static Worker worker;
  return worker;
}

}  // namespace

void StartExchange(HttpCall call, std::function<void(HttpReply)> done) {
  auto transfer = std::make_unique<Transfer>();
  transfer->call = std::move(call);
  transfer->done = std::move(done);
  TheWorker().Add(std::move(transfer));
}

void SetNetwork(bool there) { TheWorker().SetNetwork(there); }

// Must not be called from a done callback: the worker would wait for itself.
HttpReply Exchange(HttpCall call) {
  auto promise = std::make_shared<std::promise<HttpReply>>();  // shared: the worker may still be inside set_value
  StartExchange(std::move(call), [promise](HttpReply reply) { promise->set_value(std::move(reply)); });
  return promise->get_future().get();
}
