#include "engine/net/Http.h"

#include <curl/curl.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <thread>

#include "engine/base/Log.h"
#include "engine/core/Unfinished.h"

using std::chrono::steady_clock;

namespace {

constexpr size_t atOnce = 24;
// Of an answer, unpacked. Whoever reads it keeps the game waiting.
constexpr size_t longestFile = 8 << 20;   // a table has half a MB, a picture may have a few
constexpr size_t longestReply = 4 << 20;  // to what was sent: a save has less than 1 MB
constexpr double connectSeconds = 5;
constexpr std::chrono::seconds kept{10};  // an unused connection: later the machine may be in another network
std::atomic<steady_clock::time_point> onlyNewUntil;

struct FreeList {
  void operator()(curl_slist* list) const { curl_slist_free_all(list); }
};
struct FreeUrl {
  void operator()(CURLU* url) const { curl_url_cleanup(url); }
};
struct FreeEasy {
  void operator()(CURL* easy) const { curl_easy_cleanup(easy); }
};

/// One request on its way. The main loop looks at it again when it is done.
struct Transfer {
  explicit Transfer(HttpRequest of) : request(std::move(of)) {}

  HttpRequest request;
  std::string body;  // that is sent
  HttpAnswer answer;
  std::unique_ptr<CURL, FreeEasy> easy;
  std::unique_ptr<curl_slist, FreeList> headers;
  char reason[CURL_ERROR_SIZE] = "";
  std::atomic<bool> isDone = false;
};
using Transfers = std::deque<std::shared_ptr<Transfer>>;

size_t TakeBytes(char* bytes, size_t size, size_t count, void* of) {
  auto& transfer = *static_cast<Transfer*>(of);
  std::string& body = transfer.answer.body;
  const size_t longest = transfer.request.method == HttpRequest::Method::get ? longestFile : longestReply;
  if (body.size() + size * count > longest) return 0;  // ends it with an error
  body.append(bytes, size * count);
  return size * count;
}

std::string FormBody(const HttpRequest& request) {
  std::string body;
  auto add = [&](const std::string& text) {
    char* safe = curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size()));
    if (safe) body += safe;
    curl_free(safe);
  };
  for (auto& [name, value] : request.form) {
    if (!body.empty()) body += '&';
    add(name);
    body += '=';
    add(value);
  }
  return body;
}

/// Why an address is refused; empty when it isn't.
std::string WhyNot(const std::string& address) {
  std::unique_ptr<CURLU, FreeUrl> url(curl_url());
  if (curl_url_set(url.get(), CURLUPART_URL, address.c_str(), 0) != CURLUE_OK) return "this is no web address";
  auto part = [&](CURLUPart which) {
    char* found = nullptr;
    curl_url_get(url.get(), which, &found, 0);
    std::string text = found ? found : "";
    curl_free(found);
    return text;
  };
  std::string scheme = part(CURLUPART_SCHEME), host = part(CURLUPART_HOST);
  bool isHere = host == "localhost" || host == "127.0.0.1" || host == "[::1]";
  return scheme == "https" || (scheme == "http" && isHere) ? "" : "only https is allowed";
}

struct Trust {
  std::string address, certificate;
};
/// Behind a lock, and never destroyed: requests are set up in a thread of their own, until the program's very end.
struct Trusted {
  std::mutex mutex;
  Trust trust;
};
Trusted& OwnTrust() {
  static auto* trusted = new Trusted;
  return *trusted;
}

void SetUp(Transfer& transfer) {
  const HttpRequest& request = transfer.request;
  transfer.easy.reset(curl_easy_init());
  CURL* easy = transfer.easy.get();
  auto set = [&](CURLoption option, auto value) { curl_easy_setopt(easy, option, value); };
  set(CURLOPT_PRIVATE, &transfer);
  set(CURLOPT_URL, request.url.c_str());
  set(CURLOPT_PROTOCOLS_STR, "http,https");
  set(CURLOPT_REDIR_PROTOCOLS_STR, "https");
  set(CURLOPT_NOPROXY, "localhost,127.0.0.1,::1");
  set(CURLOPT_NOSIGNAL, 1L);
  set(CURLOPT_ACCEPT_ENCODING, "");
  set(CURLOPT_TIMEOUT_MS, static_cast<long>(request.seconds * 1000));
  set(CURLOPT_CONNECTTIMEOUT_MS, static_cast<long>(std::min(request.seconds, connectSeconds) * 1000));
  set(CURLOPT_MAXAGE_CONN, static_cast<long>(kept.count()));
  set(CURLOPT_FRESH_CONNECT, steady_clock::now() < onlyNewUntil.load() ? 1L : 0L);
  set(CURLOPT_ERRORBUFFER, transfer.reason);
  set(CURLOPT_WRITEFUNCTION, TakeBytes);
  set(CURLOPT_WRITEDATA, &transfer);
  {
    Trusted& own = OwnTrust();
    const std::lock_guard lock(own.mutex);
    if (!own.trust.certificate.empty() && request.url.starts_with(own.trust.address)) {
      curl_blob certificate{own.trust.certificate.data(), own.trust.certificate.size(), CURL_BLOB_COPY};
      set(CURLOPT_CAINFO_BLOB, &certificate);
      set(CURLOPT_CAPATH, nullptr);
    }
  }
  if (request.method == HttpRequest::Method::get) {
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 5L);
    return;
  }
  bool isForm = request.method == HttpRequest::Method::post;
  transfer.body = isForm ? FormBody(request) : request.json;
  if (!isForm) {
    set(CURLOPT_CUSTOMREQUEST, "PUT");
    transfer.headers.reset(curl_slist_append(nullptr, "Content-Type: application/json"));
    set(CURLOPT_HTTPHEADER, transfer.headers.get());
  }
  set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(transfer.body.size()));
  set(CURLOPT_POSTFIELDS, transfer.body.c_str());
}

/// Moves the transfers in a thread of its own, which ends when there is nothing to do.
class Worker {
 public:
  ~Worker() {
    isEnding_ = true;
    if (multi_) curl_multi_wakeup(multi_);
    if (thread_.joinable()) thread_.join();
    if (multi_) curl_multi_cleanup(multi_);
  }

  void Add(const std::shared_ptr<Transfer>& transfer) {
    std::lock_guard lock(mutex_);
    if (!multi_) {
      curl_global_init(CURL_GLOBAL_DEFAULT);
      multi_ = curl_multi_init();
    }
    waiting_.push_back(transfer);
    if (isRunning_) {
      curl_multi_wakeup(multi_);
      return;
    }
    if (thread_.joinable()) thread_.join();
    isRunning_ = true;
    thread_ = std::thread([this] { Run(); });
  }

 private:
  void Run() {
    while (!isEnding_ && TakeMore()) {
      int running = 0;
      curl_multi_perform(multi_, &running);
      int left = 0;
      while (CURLMsg* message = curl_multi_info_read(multi_, &left))
        if (message->msg == CURLMSG_DONE) Finish(message->easy_handle, message->data.result);
      if (!active_.empty()) curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);
    }
    for (auto& transfer : active_) curl_multi_remove_handle(multi_, transfer->easy.get());
    active_.clear();
  }

  /// False when there is nothing left: then the thread ends.
  bool TakeMore() {
    std::lock_guard lock(mutex_);
    while (!waiting_.empty() && active_.size() < atOnce) {
      active_.push_back(std::move(waiting_.front()));
      waiting_.pop_front();
      SetUp(*active_.back());
      curl_multi_add_handle(multi_, active_.back()->easy.get());
    }
    return isRunning_ = !active_.empty();
  }

  void Finish(CURL* easy, CURLcode result) {
    auto found = std::find_if(active_.begin(), active_.end(), [&](auto& one) { return one->easy.get() == easy; });
    std::shared_ptr<Transfer> transfer = *found;
    active_.erase(found);
    HttpAnswer& answer = transfer->answer;
    if (result == CURLE_OK) {
      long status = 0;
      curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
      answer.status = static_cast<int>(status);
      if (!answer.IsGood()) answer.error = fmt::format("the server answered {}", status);
    } else {
      answer.body.clear();
      answer.error = transfer->reason[0] ? transfer->reason : curl_easy_strerror(result);
      if (result == CURLE_WRITE_ERROR) answer.error = "the answer is too long";
    }
    curl_multi_remove_handle(multi_, easy);
    transfer->easy.reset();
    transfer->isDone = true;
  }

  std::mutex mutex_;  // for what both threads touch: waiting_, isRunning_
  Transfers waiting_, active_;
  CURLM* multi_ = nullptr;  // keeps connections from one use to the next
  std::thread thread_;
  bool isRunning_ = false;
  std::atomic<bool> isEnding_ = false;
};

HttpTransport& Exchanged() {
  static HttpTransport transport;
  return transport;
}

}  // namespace

Task<HttpAnswer> Send(HttpRequest request) {
  if (HttpTransport transport = Exchanged()) co_return co_await transport(std::move(request));
  if (std::string why = WhyNot(request.url); !why.empty())
    co_return HttpAnswer{.error = fmt::format("{}: {}", request.url, why)};
  std::optional<Unfinished> upload;  // the program's end waits a moment for it
  if (request.method != HttpRequest::Method::get) upload.emplace();
  static Worker worker;
  auto transfer = std::make_shared<Transfer>(std::move(request));
  worker.Add(transfer);
  co_await Until([transfer] { return transfer->isDone.load(); });
  co_return std::move(transfer->answer);
}

/// After that time the old ones aren't used in any case. curl counts whole seconds.
void ForgetConnections() { onlyNewUntil = steady_clock::now() + kept + std::chrono::seconds(1); }

void TrustCertificate(std::string address, std::string certificate) {
  Trusted& own = OwnTrust();
  const std::lock_guard lock(own.mutex);
  own.trust = {std::move(address), std::move(certificate)};
}

void SetHttpTransport(HttpTransport transport) { Exchanged() = std::move(transport); }
