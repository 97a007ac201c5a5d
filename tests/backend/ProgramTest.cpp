/*
 * Tests the backend from outside, over real connections. One group starts the built program as a
 * child process on a folder of its own, asks it through libcurl, kills it and starts it again on
 * the same data. The other runs an `HttpServer` with a small handler inside the test and opens
 * plain sockets to it, to see what happens with too many connections, unread answers and unknown
 * senders.
 */
#include <arpa/inet.h>
#include <curl/curl.h>
#include <gtest/gtest.h>
#include <signal.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <ctime>
#include <thread>

#include "backend/Backend.h"
#include "backend/HttpServer.h"
#include "engine/base/Crypto.h"
#include "engine/base/Files.h"

using backend::Json;

namespace {

namespace fs = std::filesystem;
// The program reads both from `services.json`, and `SignIn` encrypts with the same two. If they
// differed, no sign-in would succeed.
const std::string key(32, 'k'), iv(16, 'v');

// The caller owns the returned socket and has to close it. A failed connection is reported as a
// test failure, but the socket is returned all the same.
int Connect(int port) {
  const int one = socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in address{
      .sin_family = AF_INET, .sin_port = htons(static_cast<uint16_t>(port)), .sin_addr = {}, .sin_zero = {}};
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  EXPECT_EQ(connect(one, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
  return one;
}

/// The real program on a port of this machine, without a certificate. It can be killed and started again.
class Program : public testing::Test {
 protected:
  Program() {
    // What a killed program has written is there in memory too.
    const fs::path memory = "/dev/shm";
    // The process number keeps test programs that run side by side apart.
    folder_ = (exists(memory) ? memory : fs::temp_directory_path()) / fmt::format("backend-program-{}", getpid());
    fs::create_directories(folder_);
    const Json services{{"gameCode", "keepwarden"},
                        {"liveHost", "http://127.0.0.1"},
                        {"liveEnvironment", {{"auth_key", Crypto::ToBase64(key)}, {"auth_iv", Crypto::ToBase64(iv)}}}};
    Files::Write(folder_ / "services.json", services.dump());
    Start();
  }
  // `End` waits until the process is gone, so nothing writes to the folder any more when it is
  // removed.
  ~Program() override {
    End(SIGTERM);
    fs::remove_all(folder_);
  }

  // Starts the program and returns when it has said on which port it listens. Port 0 lets the
  // system choose a free one, so `port_` changes with each start and is read from the output.
  void Start() {
    int out[2] = {};
    ASSERT_EQ(pipe(out), 0);
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, out[1], STDOUT_FILENO);
    posix_spawn_file_actions_addclose(&actions, out[0]);
    // The program is expected next to the test's own executable, whatever the current folder is.
    const std::string program = fs::read_symlink("/proc/self/exe").parent_path() / "backend", folder = folder_;
    const char* arguments[] = {program.c_str(), "--data", folder.c_str(), "--port", "0", nullptr};
    ASSERT_EQ(posix_spawn(&process_, program.c_str(), &actions, nullptr, const_cast<char**>(arguments), environ), 0);
    posix_spawn_file_actions_destroy(&actions);
    // The child has its own copy of this end. If it stayed open here, reading would never reach
    // the end of the output, and a program that fails at its start would hang the test.
    close(out[1]);
    std::string said;
    char part[200];
    for (ssize_t size; said.find(". To play") == said.npos && (size = read(out[0], part, sizeof part)) > 0;)
      said.append(part, static_cast<size_t>(size));
    close(out[0]);
    // The number begins five characters on, after `port `, and `stoi` stops at the first character
    // that isn't a digit.
    const size_t port = said.find("port ");
    ASSERT_NE(port, said.npos) << said;
    port_ = std::stoi(said.substr(port + 5));
  }
  int End(int signal) {
    kill(process_, signal);
    int status = 0;
    // Also waits for the end, so that a new start doesn't meet the old process. The status is the
    // raw one: 0 means that the program ended by itself with code 0, and a killed one gives
    // another value.
    waitpid(process_, &status, 0);
    return status;
  }

  /// Null when there is no answer. `status` is that of HTTP.
  Json Ask(const std::string& action, const std::vector<std::pair<std::string, std::string>>& fields,
           long* status = nullptr) const {
    CURL* easy = curl_easy_init();
    std::string form = "game_code=keepwarden", answer;
    for (const auto& [name, text] : fields) {
      char* safe = curl_easy_escape(easy, text.data(), static_cast<int>(text.size()));
      form += "&" + name + "=" + safe;
      curl_free(safe);
    }
    const std::string address = fmt::format("http://127.0.0.1:{}/{}", port_, action);
    // The plus turns the lambda into a plain function pointer. `curl_easy_setopt` takes variable
    // arguments and couldn't convert it itself.
    const auto take = +[](char* bytes, size_t size, size_t count, void* to) {
      static_cast<std::string*>(to)->append(bytes, size * count);
      return size * count;
    };
    curl_easy_setopt(easy, CURLOPT_URL, address.c_str());
    curl_easy_setopt(easy, CURLOPT_NOPROXY, "*");
    // Requests run in several threads at once, where libcurl's use of signals for timeouts would
    // disturb the others.
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(form.size()));
    // libcurl doesn't copy these bytes, so `form` has to live until the request is over.
    curl_easy_setopt(easy, CURLOPT_POSTFIELDS, form.c_str());
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, take);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, &answer);
    const bool isThere = curl_easy_perform(easy) == CURLE_OK;
    if (status) curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, status);
    curl_easy_cleanup(easy);
    // Text that isn't JSON gives a discarded value instead of an exception, so a caller can still
    // look at `status`. An unreachable program gives null.
    return isThere ? Json::parse(answer, nullptr, false) : Json();
  }
  std::string SignIn(const std::string& name = "ann") const {
    // The code is the present time, encrypted with the key that the program knows too, so it is
    // made anew for each sign-in.
    const std::string auth = Crypto::ToBase64(Crypto::Encrypt(std::to_string(std::time(nullptr)), key, iv));
    return Ask("user/info", {{"auth_code", auth}, {"user_id", name}, {"secret", name}})
        .at("user_data")
        .at("user_token");
  }
  int port_ = 0;

 private:
  fs::path folder_;
  pid_t process_ = 0;
};

}  // namespace

TEST_F(Program, KeepsEveryWholeUploadThatItAcceptedWhenItIsKilled) {
  constexpr int kills = 50, players = 2, models = 8;
  // `sent` is raised before an upload starts and `accepted` after its last answer. A kill in
  // between leaves open whether the upload counts, so what is found later must lie between the
  // two.
  std::atomic<int> accepted[players] = {}, sent[players] = {};
  // Each model's text is the number of its upload, a space and 20,000 letters. Checking the length
  // finds a text that was cut off, and `stoi` reads just the number.
  auto version = [](const Json& held, int model) {
    const std::string text = held.at("game_data").at(fmt::format("M{}", model));
    EXPECT_EQ(text.size() - text.find('x'), 20'000u);
    return std::stoi(text);
  };
  // All requests of one upload at once, as the game sends them. True when each was accepted.
  auto upload = [&](const std::string& token, int number, int old, int wanted) {
    // Eight models and the coin: nine parts.
    const std::string name = std::to_string(number), size = std::to_string(models + 1);
    auto isAccepted = [](const Json& answer) { return answer.is_object() && answer.value("result_code", 0) == 1; };
    if (!isAccepted(Ask("coin/save", {{"user_token", token},
                                      {"coin_code", "gem"},
                                      {"coin_amount", std::to_string(old)},
                                      {"change_coin", std::to_string(wanted - old)},
                                      {"upload", name}})))
      return false;
    std::atomic<int> good = 0;
    std::vector<std::jthread> requests;
    for (int model = 0; model < models; ++model)
      requests.emplace_back([&, model] {
        good += isAccepted(Ask("game/save", {{"user_token", token},
                                             {"game_key", fmt::format("M{}", model)},
                                             {"game_data", fmt::format("{} ", wanted) + std::string(20'000, 'x')},
                                             {"upload", name},
                                             {"upload_size", size}}));
      });
    // Clearing the list joins the threads. Before that `good` isn't final, and the threads still
    // use the variables of this call.
    requests.clear();
    return good == models;
  };
  int held[players] = {};
  for (int round = 0; round < kills; ++round) {
    std::vector<std::jthread> uploads;
    for (int player = 0; player < players; ++player)
      uploads.emplace_back([&, player, token = SignIn(fmt::format("p{}", player))] {
        int old = held[player];
        for (int number = 1;; ++number) {
          // Has to come before the request: the program may store the upload and be killed before
          // it answers, and then the number found is this one.
          sent[player] = old + 1;
          if (!upload(token, number, old, old + 1)) return;
          accepted[player] = ++old;
        }
      });
    // In the middle of one, whatever the machine has to do beside it.
    const int before = accepted[0];
    // Waits up to 2000 * 5 ms = 10 seconds for another accepted upload of the first player, so
    // each round has at least one that must survive.
    for (int i = 0; i < 2000 && accepted[0] == before; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(5));
    // Between 0 and 27 ms more, by the round, so that the kills hit different moments of an
    // upload.
    std::this_thread::sleep_for(std::chrono::milliseconds(round % 10 * 3));
    End(SIGKILL);
    // The threads end when their requests find no program, and they must be joined before `Start`:
    // otherwise they would go on with the new one and read `port_` and `held` while these change.
    uploads.clear();
    Start();

    for (int player = 0; player < players; ++player) {
      const std::string token = SignIn(fmt::format("p{}", player));
      const Json save = Ask("game/get", {{"user_token", token}, {"game_key", "M0,M1,M2,M3,M4,M5,M6,M7"}});
      const Json coins = Ask("coin/get", {{"user_token", token}, {"coin_code", "gem"}});
      // No save at all is right only if no upload was ever accepted.
      if (save.at("game_data").empty()) {
        EXPECT_EQ(accepted[player], 0);
        continue;
      }
      held[player] = version(save, 0);
      EXPECT_GE(held[player], accepted[player]);
      EXPECT_LE(held[player], sent[player]);
      for (int model = 1; model < models; ++model) EXPECT_EQ(version(save, model), held[player]) << "half of an upload";
      // Each upload adds one coin, so the amount equals the number in the models if coins and
      // models were stored together.
      EXPECT_EQ(coins.at("coin_data").at("gem"), held[player]);
    }
  }
  EXPECT_GE(accepted[0], kills);
}

TEST(HttpServer, OneAddressCantTakeAllPlaces) {
  const backend::HttpServer server({.isForAll = true},
                                   [](const auto&, const auto&, const auto&) { return backend::HttpReply{}; });
  std::vector<int> all;
  for (int i = 0; i < 1100; ++i) all.push_back(Connect(server.Port()));
  auto closed = [&] {
    // `recv` gives 0 when the other side has closed, and -1 for an open connection without data,
    // as `MSG_DONTWAIT` keeps it from waiting.
    char byte = 0;
    return std::ranges::count_if(all, [&](int one) { return recv(one, &byte, 1, MSG_DONTWAIT) == 0; });
  };
  for (int i = 0; i < 2000 && closed() < 100; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(5));
  // Of 1100 connections exactly 1000 stay. The loop before gives the server up to 10 seconds to
  // close the others.
  EXPECT_EQ(closed(), 100);
  for (const int one : all) close(one);
}

TEST(HttpServer, WhenHalfOfThePlacesAreTakenNobodyKeepsOneForLater) {
  const backend::HttpServer server({}, [](const auto&, const auto&, const auto&) { return backend::HttpReply{}; });
  // Sends one whole request and looks whether the answer announces that the connection will be
  // closed.
  auto keepsPlace = [&] {
    const int one = Connect(server.Port());
    const std::string request = "POST /x HTTP/1.1\r\nHost: x\r\nContent-Length: 0\r\n\r\n";
    EXPECT_GT(send(one, request.data(), request.size(), MSG_NOSIGNAL), 0);
    std::string answer(1000, '\0');
    EXPECT_GT(recv(one, answer.data(), answer.size(), 0), 0);
    close(one);
    return answer.find("Connection: close") == answer.npos;
  };
  EXPECT_TRUE(keepsPlace());
  // These send nothing and only take places. Both ends are in this process, so it needs about 9000
  // open files for them.
  std::vector<int> all;
  while (all.size() < 4500) all.push_back(Connect(server.Port()));
  EXPECT_FALSE(keepsPlace());
  for (const int one : all) close(one);
}

/// All that another server passes on comes from this machine.
TEST(HttpServer, KnowsWhoAsksWhereNoOtherServerStandsBetween) {
  for (const bool isForAll : {true, false}) {
    const backend::HttpServer server({.isForAll = isForAll}, [](const auto&, const auto&, const std::string& address) {
      return backend::HttpReply{200, "<" + address + ">"};
    });
    const int one = Connect(server.Port());
    const std::string request = "POST /x HTTP/1.1\r\nHost: x\r\nContent-Length: 0\r\nConnection: close\r\n\r\n";
    EXPECT_GT(send(one, request.data(), request.size(), MSG_NOSIGNAL), 0);
    std::string answer(1000, '\0');
    // Reads until the server closes, which the request asks for. The answer is shorter than the
    // 1000 bytes, so without that it would wait on.
    answer.resize(static_cast<size_t>(recv(one, answer.data(), answer.size(), MSG_WAITALL)));
    EXPECT_TRUE(answer.ends_with(isForAll ? "<127.0.0.1>" : "<>")) << answer;
    close(one);
  }
}

TEST(HttpServer, AnswersThatNobodyReadsTakeNotAllMemory) {
  // The handler takes the size of its answer in megabytes from the path, so each request chooses
  // how much memory it would bind.
  const backend::HttpServer server({}, [](const std::string& megabytes, const auto&, const auto&) {
    return backend::HttpReply{200, std::string(std::stoul(megabytes) << 20, 'x')};
  });
  std::vector<int> all;
  std::string answers;
  for (const std::string megabytes : {"250", "7", "0"}) {
    const int one = all.emplace_back(Connect(server.Port()));
    const std::string request = "POST /" + megabytes + " HTTP/1.1\r\nHost: x\r\nContent-Length: 0\r\n\r\n";
    EXPECT_GT(send(one, request.data(), request.size(), MSG_NOSIGNAL), 0);
    std::string line(12, ' ');
    // Only the first 12 characters are fetched, such as `HTTP/1.1 200`, and the rest stays unread
    // with the server. While 250 MB wait there, 7 more are refused with 503, but an empty answer
    // still gets through.
    recv(one, line.data(), line.size(), MSG_WAITALL);
    answers += line.substr(8);
  }
  EXPECT_EQ(answers, " 200 503 200");
  for (const int one : all) close(one);
}

TEST_F(Program, WhoNeverFinishesOrSendsTooMuchCostsNobodyAnything) {
  std::vector<int> halves;
  const std::string half =
      "POST /game/save HTTP/1.1\r\nHost: x\r\nContent-Length: 40000\r\n\r\n" + std::string(20'000, 'a');
  for (int i = 0; i < 300; ++i) {
    const int one = halves.emplace_back(Connect(port_));
    // Every second connection sends 20,000 of its announced 40,000 bytes, and the others send
    // nothing at all.
    if (i % 2) ASSERT_GT(send(one, half.data(), half.size(), MSG_NOSIGNAL), 0);
  }
  long status = 0;
  // 5 << 20 is 5,242,880 bytes, which is over the limit for one request.
  Ask("game/save", {{"game_data", std::string(5 << 20, 'x')}}, &status);
  EXPECT_EQ(status, 413);
  EXPECT_EQ(Ask("game/get", {{"user_token", "guess"}, {"game_key", "A"}}).at("result_code"), -21);
  EXPECT_FALSE(SignIn().empty());
  for (const int one : halves) close(one);
  EXPECT_EQ(End(SIGTERM), 0);
  // The fixture's destructor ends a process once more, so there has to be one running.
  Start();
}
