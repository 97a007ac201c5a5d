/*
 * Signs in twice through the dummy sign-in against a test server, with a logout in between, and
 * checks that both rounds give the same UID.
 */
#include "game/services/ServerAPIController.h"
#include "game/spare/SocialSignIn_dummy.h"
#include "tests/backend/TestBackend.h"
#include "tests/game/ui/MenuTest.h"

namespace {

Task<> SignIn() { co_await ServerAPIController::instance->Login(true); }

}  // namespace

TEST_F(MenuTest, AComputerThatAsksNobodyHasOnePlayer) {
  const TestBackend server;
  SocialSignInController::instance->impl = std::make_unique<SocialSignIn_dummy>();
  std::vector<std::string> players;
  for (int i = 0; i < 2; ++i) {
    // Detached, the login goes on while the world runs, hence the wait below.
    SignIn().Detach();
    ASSERT_TRUE(world.RunUntil(ServerAPIController::IsLoggedIn, 2));
    players.push_back(ServerAPIController::instance->UID());
    ServerAPIController::instance->Logout().Detach();
    world.RunFrames(2);
    EXPECT_FALSE(PlayerCode::Known());
  }
  EXPECT_EQ(players[0], players[1]);
}
