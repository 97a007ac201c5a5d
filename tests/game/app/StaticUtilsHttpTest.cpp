/*
 * Sends form posts through a transport that records the request and answers a frame later. Await()
 * turns the text or the HttpPostException into an Outcome, so that success and failure are
 * compared in the same way.
 */
#include "engine/net/Http.h"
#include "engine/test/TestWorld.h"
#include "game/app/StaticUtilsHttp.h"

using namespace StaticUtils;

namespace {

Task<HttpAnswer> Answer(HttpRequest request, HttpRequest* sent, HttpAnswer answer) {
  *sent = std::move(request);
  co_await Frames(1);
  co_return answer;
}

struct Outcome {
  std::string text;
  bool isHostAvailable = true;
  friend bool operator==(const Outcome&, const Outcome&) = default;
};

Task<> Await(Task<std::string> request, Outcome* outcome) {
  try {
    outcome->text = co_await std::move(request);
  } catch (const HttpPostException& error) {
    *outcome = {error.what(), error.isHostAvailable};
  }
}

}  // namespace

TEST(StaticUtilsHttp, TellsAnErrorFromAnUnreachableHost) {
  TestWorld world;
  HttpRequest sent;
  auto post = [&](const HttpAnswer& answer) {
    SetHttpTransport([&](HttpRequest request) { return Answer(std::move(request), &sent, answer); });
    Outcome outcome;
    Await(PostHttpRequest("https://example.org/login", {{"b", "1"}, {"a", "2"}}), &outcome).Detach();
    world.RunFrames(2);
    return outcome;
  };
  EXPECT_EQ(post({.status = 200, .body = "hello"}), (Outcome{"hello", true}));
  EXPECT_EQ(sent.form[1].first, "a") << "in the order given";
  // The body goes before the error text, which serves only when there is no body. A status, even
  // 500, shows that the host was reached.
  EXPECT_EQ(post({.status = 500, .body = "full", .error = "status 500"}), (Outcome{"full", true}));
  EXPECT_EQ(post({.status = 500, .error = "status 500"}), (Outcome{"status 500", true}));
  EXPECT_EQ(post({.error = "no such host"}), (Outcome{"no such host", false}));
  // The transport refers to locals of this test and mustn't outlive them.
  SetHttpTransport({});
}
