#include "engine/core/Observable.h"
#include "engine/test/TestWorld.h"
#include "game/app/FSM.h"

namespace {

class Machine : public FSM {
 public:
  ~Machine() override { delete idle; }
  FSM_State* idle = new FSM_State;  // a state of its own, outside the component's memory
};
COMPONENT(Machine);

}  // namespace

TEST(FSM, SubscriptionsEndWithTheirStateAndWithTheMachine) {
  TestWorld world;
  auto& machine = world.Add<Machine>();
  EXPECT_ANY_THROW(machine.Disposables());
  Rx<int> hits;
  int heard = 0;
  auto listen = [&] { hits.OnChange(machine.Disposables(), [&] { ++heard; }); };

  machine.ChangeState(*machine.idle);
  listen();
  machine.ChangeState(*machine.idle);  // the same again: what it listened to is over
  hits += 1;
  EXPECT_EQ(heard, 0);
  listen();
  machine.object().Destroy();
  hits += 1;
  EXPECT_EQ(heard, 0) << "a state must not be called once its machine is gone";
}
