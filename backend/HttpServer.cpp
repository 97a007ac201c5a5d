#include "backend/HttpServer.h"

#include <arpa/inet.h>
#include <microhttpd.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <stdexcept>
#include <thread>
#include <unordered_map>
#include <utility>
#include <vector>

namespace backend {

namespace {

constexpr size_t longestBody = 4 << 20, small = 64 << 10;
constexpr size_t mostOfAll = 256 << 20;     // bodies and answers at once; small ones always find room
constexpr int64_t longestRequest = 30'000;  // ms
constexpr unsigned mostConnections = 8192;
constexpr intptr_t mostOfOneAddress = 1000;  // a game has 24 at most, and many players may share an address

int64_t Now() {
  using namespace std::chrono;
  return duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
}

std::atomic<size_t> taken = 0;  // bytes of all that are here

struct Request {
  ~Request() { GiveBack(); }
  /// False when there is no room for that much more.
  bool Take(size_t more) {
    if (size + more > small && taken + more > mostOfAll) return false;
    size += more;
    taken += more;
    return true;
  }
  void GiveBack() {
    body = {};
    taken -= std::exchange(size, 0);
  }

  MHD_Connection* connection = nullptr;
  std::string action, body, address;
  size_t size = 0;
  int64_t began = Now();
  HttpReply reply{.status = 0, .json = {}};  // 0: not answered yet
};

/// Threads that wait for the database, so that those of the network never do.
class Workers {
 public:
  Workers(unsigned count, HttpServer::Work work) : work_(std::move(work)) {
    for (unsigned i = 0; i < count; ++i) threads_.emplace_back([this](std::stop_token stop) { Run(stop); });
  }

  std::atomic<int> open = 0;  // requests that nobody has answered
  void Add(Request& request) {
    {
      std::lock_guard lock(mutex_);
      requests_.push_back(&request);
    }
    more_.notify_one();
  }

 private:
  void Run(const std::stop_token& stop) {
    std::unique_lock lock(mutex_);
    while (more_.wait(lock, stop, [this] { return !requests_.empty(); })) {
      Request& request = *requests_.front();
      requests_.pop_front();
      lock.unlock();
      request.reply = work_(request.action, request.body, request.address);
      MHD_resume_connection(request.connection);  // from here on the request may be gone
      --open;
      lock.lock();
    }
  }

  HttpServer::Work work_;
  std::mutex mutex_;
  std::condition_variable_any more_;
  std::deque<Request*> requests_;
  std::vector<std::jthread> threads_;  // last: they end first
};

std::string AddressOf(MHD_Connection* connection) {
  const auto* from = MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CLIENT_ADDRESS)->client_addr;
  char text[INET_ADDRSTRLEN] = "";
  inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(from)->sin_addr, text, sizeof text);
  return text;
}

}  // namespace

struct HttpServer::Parts {
  Parts(unsigned count, Work work) : workers(count, std::move(work)) {}

  MHD_Result Handle(MHD_Connection* connection, const char* url, std::string_view method, const char* data,
                    size_t* size, void** own);
  MHD_Result Begin(MHD_Connection* connection, std::string_view method, void** own);
  MHD_Result Send(MHD_Connection* connection, unsigned status, const std::string& json = "{}");
  void Watch(MHD_Connection* connection, bool isWaiting) {
    std::lock_guard lock(mutex);
    if (isWaiting)
      waiting[connection] = Now();
    else
      waiting.erase(connection);
  }
  bool IsCrowded() {
    std::lock_guard lock(mutex);
    return waiting.size() > mostConnections / 2;
  }

  MHD_Daemon* daemon = nullptr;
  bool isForAll = false;
  std::atomic<bool> isEnding = false;
  std::mutex mutex;
  // The library's time-out begins anew with every byte: since when these wait for the end of a header, or until their
  // answer has been read.
  std::unordered_map<MHD_Connection*, int64_t> waiting;
  Workers workers;
};

/// A game that has saved keeps 24 places for its next requests. When half of all are taken, nobody does.
MHD_Result HttpServer::Parts::Send(MHD_Connection* connection, unsigned status, const std::string& json) {
  MHD_Response* response =
      MHD_create_response_from_buffer(json.size(), const_cast<char*>(json.data()), MHD_RESPMEM_MUST_COPY);
  MHD_add_response_header(response, "Content-Type", "application/json");
  if (IsCrowded()) MHD_add_response_header(response, "Connection", "close");
  const MHD_Result sent = MHD_queue_response(connection, status, response);
  MHD_destroy_response(response);
  return sent;
}

MHD_Result HttpServer::Parts::Begin(MHD_Connection* connection, std::string_view method, void** own) {
  *own = new Request;
  Watch(connection, false);
  if (method != "POST") return Send(connection, MHD_HTTP_METHOD_NOT_ALLOWED);
  const char* length = MHD_lookup_connection_value(connection, MHD_HEADER_KIND, MHD_HTTP_HEADER_CONTENT_LENGTH);
  const bool isTooLong = length && std::strtoull(length, nullptr, 10) > longestBody;
  return isTooLong ? Send(connection, MHD_HTTP_CONTENT_TOO_LARGE) : MHD_YES;
}

/// The library calls it when the header is there, then for each part of the body, then at the end, and once more when
/// the answer is ready.
MHD_Result HttpServer::Parts::Handle(MHD_Connection* connection, const char* url, std::string_view method,
                                     const char* data, size_t* size, void** own) {
  if (!*own) return Begin(connection, method, own);
  auto& request = *static_cast<Request*>(*own);
  if (*size > 0) {
    if (request.body.size() + *size > longestBody || Now() - request.began > longestRequest) return MHD_NO;
    if (!request.Take(*size)) return MHD_NO;
    request.body.append(data, *size);
    *size = 0;
    return MHD_YES;
  }
  if (request.reply.status != 0) {
    Watch(connection, true);  // until he has read it
    request.GiveBack();       // or a small answer to a large request could find no room
    const std::string json = std::move(request.reply.json);
    return request.Take(json.size()) ? Send(connection, request.reply.status, json)
                                     : Send(connection, MHD_HTTP_SERVICE_UNAVAILABLE);
  }
  ++workers.open;
  if (isEnding) {
    --workers.open;
    return Send(connection, MHD_HTTP_SERVICE_UNAVAILABLE);
  }
  request.action = url + 1;
  if (isForAll) request.address = AddressOf(connection);
  request.connection = connection;
  MHD_suspend_connection(connection);
  workers.Add(request);
  return MHD_YES;
}

HttpServer::HttpServer(const Setup& setup, Work work)
    : parts_(std::make_unique<Parts>(setup.workers, std::move(work))) {
  parts_->isForAll = setup.isForAll;
  rlimit files{};
  getrlimit(RLIMIT_NOFILE, &files);
  files.rlim_cur = files.rlim_max;
  setrlimit(RLIMIT_NOFILE, &files);

  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(setup.port);
  address.sin_addr.s_addr = htonl(setup.isForAll ? INADDR_ANY : INADDR_LOOPBACK);
  const bool isSafe = !setup.certificate.empty();

  const MHD_AccessHandlerCallback handle = [](void* self, MHD_Connection* connection, const char* url,
                                              const char* method, const char*, const char* data, size_t* size,
                                              void** own) {
    return static_cast<Parts*>(self)->Handle(connection, url, method, data, size, own);
  };
  const MHD_RequestCompletedCallback completed = [](void* self, MHD_Connection* connection, void** own,
                                                    MHD_RequestTerminationCode) {
    if (*own) static_cast<Parts*>(self)->Watch(connection, true);  // the next header may come
    delete static_cast<Request*>(*own);
    *own = nullptr;
  };
  const MHD_NotifyConnectionCallback changed = [](void* self, MHD_Connection* connection, void**,
                                                  MHD_ConnectionNotificationCode code) {
    static_cast<Parts*>(self)->Watch(connection, code == MHD_CONNECTION_NOTIFY_STARTED);
  };
  std::vector<MHD_OptionItem> more;
  if (isSafe) {
    more.push_back({MHD_OPTION_HTTPS_MEM_CERT, 0, const_cast<char*>(setup.certificate.c_str())});
    more.push_back({MHD_OPTION_HTTPS_MEM_KEY, 0, const_cast<char*>(setup.key.c_str())});
  }
  if (setup.isForAll) more.push_back({MHD_OPTION_PER_IP_CONNECTION_LIMIT, mostOfOneAddress, nullptr});
  more.push_back({MHD_OPTION_END, 0, nullptr});
  parts_->daemon = MHD_start_daemon(
      MHD_USE_EPOLL_INTERNAL_THREAD | MHD_ALLOW_SUSPEND_RESUME | (isSafe ? MHD_USE_TLS : 0), setup.port, nullptr,
      nullptr, handle, parts_.get(), MHD_OPTION_SOCK_ADDR, &address, MHD_OPTION_NOTIFY_COMPLETED, completed,
      parts_.get(), MHD_OPTION_NOTIFY_CONNECTION, changed, parts_.get(), MHD_OPTION_THREAD_POOL_SIZE, 2u,
      MHD_OPTION_LISTEN_BACKLOG_SIZE, 1024u, MHD_OPTION_CONNECTION_LIMIT, mostConnections,
      MHD_OPTION_CONNECTION_TIMEOUT, 20u, MHD_OPTION_CONNECTION_MEMORY_LIMIT, size_t{64 << 10}, MHD_OPTION_ARRAY,
      more.data(), MHD_OPTION_END);
  if (!parts_->daemon) throw std::runtime_error("the port " + std::to_string(setup.port) + " is taken");
}

/// The library must not end while a request is with the workers.
HttpServer::~HttpServer() {
  close(MHD_quiesce_daemon(parts_->daemon));
  parts_->isEnding = true;
  while (parts_->workers.open > 0) std::this_thread::sleep_for(std::chrono::milliseconds(5));
  MHD_stop_daemon(parts_->daemon);
}

uint16_t HttpServer::Port() const { return MHD_get_daemon_info(parts_->daemon, MHD_DAEMON_INFO_BIND_PORT)->port; }

void HttpServer::EndSlowOnes() {
  std::lock_guard lock(parts_->mutex);  // a connection that closes waits here, so its number is still its own
  for (auto& [connection, began] : parts_->waiting) {
    if (Now() - began <= longestRequest) continue;
    shutdown(MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CONNECTION_FD)->connect_fd, SHUT_RDWR);
    began = Now();
  }
}

}  // namespace backend
