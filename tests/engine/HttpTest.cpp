/*
 * Sends real requests over the loopback to a small server and checks the answers that come back.
 * The path of a request chooses how Server behaves: it echoes, stalls, resets, redirects or sends
 * without end. A test starts requests as detached coroutines, and Await runs frames of the world
 * until their answers have been collected. The server has threads of its own, so what it shares
 * with a test is atomic.
 */
#include <arpa/inet.h>
#include <linux/filter.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <thread>

#include "engine/net/Http.h"
#include "engine/test/TestWorld.h"

using namespace std::chrono_literals;

namespace {

/// Answers on this machine, each connection in a thread of its own.
class Server {
 public:
  Server() {
    listening_ = socket(AF_INET, SOCK_STREAM, 0);
    // The port is left at zero, so the system picks a free one, and getsockname tells which.
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {.s_addr = htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    bind(listening_, reinterpret_cast<sockaddr*>(&address), size);
    listen(listening_, 64);
    getsockname(listening_, reinterpret_cast<sockaddr*>(&address), &size);
    port_ = ntohs(address.sin_port);
    accepting_ = std::thread([this] { Accept(); });
  }
  ~Server() {
    // The order matters. The flag frees the threads that stall, and shutdown wakes accept, which
    // ends the accepting thread. Only when that one is joined does the list of threads stop
    // growing and can be walked. The socket is closed last, when nobody uses it.
    ending_ = true;
    shutdown(listening_, SHUT_RDWR);
    accepting_.join();
    for (std::thread& thread : threads_) thread.join();
    close(listening_);
  }
  std::string Url(const std::string& path) const { return fmt::format("http://127.0.0.1:{}{}", port_, path); }

  std::atomic<int> open = 0, most = 0;  // slow answers at once
  std::atomic<ssize_t> sent = 0;        // bytes of an answer that goes on and on

 private:
  void Accept() {
    for (int connection; (connection = accept(listening_, nullptr, nullptr)) >= 0;)
      threads_.emplace_back([this, connection] {
        Serve(connection);
        close(connection);
      });
  }

  // Reads one whole request, its head up to the blank line and then as many bytes as
  // Content-Length says, and answers by its path. The caller closes the connection afterwards, so
  // a branch that waits keeps it open.
  void Serve(int connection) {
    std::string request;
    char bytes[4096];
    size_t head = 0, length = 0;
    while (head == 0 || request.size() < head + length) {
      // A request may come in pieces, so the loop goes on until head and body are complete. Zero
      // or less means that the other side has gone.
      ssize_t count = recv(connection, bytes, sizeof bytes, 0);
      if (count <= 0) return;
      request.append(bytes, static_cast<size_t>(count));
      if (head > 0 || request.find("\r\n\r\n") == std::string::npos) continue;
      head = request.find("\r\n\r\n") + 4;
      // When there is no such line, find gives npos, which isn't below head, and the length stays
      // 0.
      if (size_t at = request.find("Content-Length: "); at < head) length = std::stoul(request.substr(at + 16));
    }
    // Looks at the head only, so that a body which happens to contain a path doesn't choose the
    // branch.
    auto says = [&](const char* part) { return request.find(part) < head; };
    if (says(" /never")) {
      while (!ending_) std::this_thread::sleep_for(5ms);
    } else if (says(" /lost")) {  // nothing comes through any more, and nobody says so
      // A filter that returns 0 keeps no byte of a packet, so the socket drops all that arrives
      // from now on.
      sock_filter nothing{BPF_RET | BPF_K, 0, 0, 0};
      sock_fprog filter{1, &nothing};
      setsockopt(connection, SOL_SOCKET, SO_ATTACH_FILTER, &filter, sizeof filter);
      // The client is told that it may use this connection again, though it no longer hears
      // anything.
      Answer(connection, "200 OK", "", "keep-alive");
      while (!ending_) std::this_thread::sleep_for(5ms);
    } else if (says(" /reset")) {
      // With a linger time of zero, close sends a reset instead of an orderly end.
      linger now{1, 0};
      setsockopt(connection, SOL_SOCKET, SO_LINGER, &now, sizeof now);
    } else if (says(" /moved")) {
      // The status brings the Location line along, as Answer puts it at the end of the first line.
      Answer(connection, "302 Found\r\nLocation: https://127.0.0.1:1/elsewhere", "");
    } else if (says(" /long")) {
      // There is no Content-Length, so the client can't know beforehand how long this gets. After
      // the head come pieces of 1 MiB until 60 are sent or the client hangs up; MSG_NOSIGNAL turns
      // that into an error instead of a signal that ends the program.
      std::string part = "HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n";
      for (ssize_t size = 0;
           sent < 60 << 20 && (size = send(connection, part.data(), part.size(), MSG_NOSIGNAL)) > 0;) {
        sent += size;
        part.assign(1 << 20, 'x');
      }
    } else if (says(" /broken")) {
      Answer(connection, "500 Internal Server Error", R"({"result_code": 1})");
    } else {
      if (says(" /slow")) {
        most = std::max<int>(most, ++open);
        std::this_thread::sleep_for(30ms);
        --open;
      }
      std::string type = says("Content-Type: application/json") ? " json" : says("urlencoded") ? " form" : "";
      // Echoes the method, the kind of body and the body. A GET has neither of the last two, so
      // "GET " ends with a space.
      Answer(connection, "200 OK", request.substr(0, request.find(' ')) + type + " " + request.substr(head));
    }
  }

  static void Answer(int connection, const std::string& status, const std::string& body, const char* then = "close") {
    std::string text =
        fmt::format("HTTP/1.1 {}\r\nContent-Length: {}\r\nConnection: {}\r\n\r\n{}", status, body.size(), then, body);
    send(connection, text.data(), text.size(), MSG_NOSIGNAL);
  }

  int listening_, port_;
  std::atomic<bool> ending_ = false;
  std::thread accepting_;
  std::vector<std::thread> threads_;
};

struct HttpTest : testing::Test {
  TestWorld world;
  Server server;
  std::vector<HttpAnswer> answers;

  // The request is taken by value, so it lives in the coroutine after Start has returned.
  static Task<> Collect(std::vector<HttpAnswer>* answers, HttpRequest request) {
    answers->push_back(co_await Send(std::move(request)));
  }
  void Start(HttpRequest request) { Collect(&answers, std::move(request)).Detach(); }
  void Await(size_t count) {
    // The deadline is in real time, as the answers come from other threads. The frames let the
    // waiting coroutines go on.
    auto end = std::chrono::steady_clock::now() + 10s;
    while (answers.size() < count && std::chrono::steady_clock::now() < end) {
      std::this_thread::sleep_for(1ms);
      world.RunFrames(1);
    }
    ASSERT_EQ(answers.size(), count);
  }
  HttpAnswer Ask(HttpRequest request) {
    answers.clear();
    Start(std::move(request));
    Await(1);
    // A failed ASSERT leaves only Await, so at() is what stops a test whose answer never came.
    return answers.at(0);
  }
};

}  // namespace

TEST_F(HttpTest, SendsWhatEachMethodCarries) {
  using Method = HttpRequest::Method;
  EXPECT_EQ(Ask({.url = server.Url("/")}).body, "GET ");
  // The fields keep their order and are encoded byte by byte: é is two bytes in UTF-8, so it
  // becomes %C3%A9.
  EXPECT_EQ(Ask({.method = Method::post, .url = server.Url("/"), .form = {{"z", "1 & 2"}, {"a", "é="}}}).body,
            "POST form z=1%20%26%202&a=%C3%A9%3D");
  EXPECT_EQ(Ask({.method = Method::put, .url = server.Url("/"), .json = "{}"}).body, "PUT json {}");
}

TEST_F(HttpTest, TellsAHostThatIsntReachedFromAStatusWithABody) {
  HttpAnswer broken = Ask({.url = server.Url("/broken")});
  EXPECT_EQ(broken.status, 500);
  EXPECT_FALSE(broken.IsGood());
  EXPECT_EQ(broken.body, R"({"result_code": 1})");
  EXPECT_NE(broken.error, "");
  // None of these yields an answer, so the status stays 0 and only the error says why.
  for (const std::string& url : {server.Url("/reset"), std::string("http://127.0.0.1:1/"), std::string("http://"),
                                 std::string("http://example.org/"), std::string("file:///etc/passwd")}) {
    HttpAnswer answer = Ask({.url = url});
    EXPECT_EQ(answer.status, 0) << url;
    EXPECT_NE(answer.error, "") << url;
  }
}

TEST_F(HttpTest, AHostThatNeverAnswersIsGivenUp) {
  auto begin = std::chrono::steady_clock::now();
  EXPECT_EQ(Ask({.url = server.Url("/never"), .seconds = 0.2}).status, 0);
  EXPECT_LT(std::chrono::steady_clock::now() - begin, 5s);
}

TEST_F(HttpTest, AnAnswerThatGrowsTooLongIsGivenUpOnTheWay) {
  // A body of a million bytes has to pass both ways, so the limit must lie above that.
  const std::string save(1'000'000, 'x');
  EXPECT_EQ(Ask({.method = HttpRequest::Method::put, .url = server.Url("/"), .json = save}).body, "PUT json " + save);
  for (const auto method : {HttpRequest::Method::get, HttpRequest::Method::post}) {
    server.sent = 0;
    const HttpAnswer answer = Ask({.method = method, .url = server.Url("/long")});
    EXPECT_EQ(answer.status, 0);
    EXPECT_EQ(answer.body, "");
    EXPECT_EQ(answer.error, "the answer is too long");
    // The server was ready to send 60 MiB. Less than half shows that the client broke off on the
    // way and didn't just refuse the whole at the end.
    EXPECT_LT(server.sent, 30 << 20);
  }
}

TEST_F(HttpTest, ConnectionsFromBeforeTheMachineSleptAreNotUsed) {
  // Leaves behind a connection that looks usable but is deaf. Without the next call, the POST
  // could be sent into it and wait in vain.
  EXPECT_EQ(Ask({.url = server.Url("/lost")}).status, 200);
  ForgetConnections();
  EXPECT_EQ(Ask({.method = HttpRequest::Method::post, .url = server.Url("/"), .form = {{"a", "1"}}}).body,
            "POST form a=1");
}

TEST_F(HttpTest, APostFollowsNoRedirect) {
  // The POST gets the 302 itself, while the GET below follows it to a port where nobody answers.
  EXPECT_EQ(Ask({.method = HttpRequest::Method::post, .url = server.Url("/moved")}).status, 302);
  EXPECT_EQ(Ask({.url = server.Url("/moved")}).status, 0) << "nobody is there";
}

TEST_F(HttpTest, ManyAtOnceButNotMoreThan24) {
  for (int i = 0; i < 40; ++i) Start({.url = server.Url("/slow")});
  Await(40);
  for (const HttpAnswer& answer : answers) EXPECT_EQ(answer.status, 200);
  EXPECT_LE(server.most, 24);
  // More than one at once shows that the requests don't simply wait for each other.
  EXPECT_GT(server.most, 1);
}

TEST_F(HttpTest, AnswersCanComeFromTheProgramItself) {
  struct Echo {
    static Task<HttpAnswer> Answer(HttpRequest request) { co_return HttpAnswer{.status = 200, .body = request.url}; }
  };
  SetHttpTransport(Echo::Answer);
  EXPECT_EQ(Ask({.url = "anything"}).body, "anything");
  // The transport holds for the whole program. An empty one brings the network back, as the last
  // request proves.
  SetHttpTransport({});
  EXPECT_EQ(Ask({.url = server.Url("/")}).body, "GET ");
}
