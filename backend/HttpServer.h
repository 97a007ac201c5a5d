#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace backend {

struct HttpReply {
  unsigned status = 200;
  std::string json;
};

/// Takes POSTs and hands them to threads that may wait. Who sends too much, too slowly or nothing at all is cut off,
/// and the others notice nothing.
class HttpServer {
 public:
  /// `address`: of who asks. Empty unless it is for all: else the server before it asks for everybody.
  using Work = std::function<HttpReply(const std::string& action, const std::string& body, const std::string& address)>;

  struct Setup {
    uint16_t port = 0;        // 0: a free one
    bool isForAll = false;    // otherwise for this machine alone
    std::string certificate;  // with its key, as PEM; without one it is plain HTTP
    std::string key;
    unsigned workers = 16;
  };
  /// Throws when the port is taken.
  HttpServer(const Setup& setup, Work work);
  /// Answers what has arrived, and takes nothing new.
  ~HttpServer();

  uint16_t Port() const;
  /// Ends connections that began a request long ago. Call it every few seconds.
  void EndSlowOnes();

 private:
  struct Parts;
  std::unique_ptr<Parts> parts_;
};

}  // namespace backend
