/*
 * Runs one battle from load to end. LoadStage starts Load, which holds the clock, clears the
 * field, brings in the castles, skills and deck, lets the mode's hooks run and releases its hold.
 * From then on OnUpdate adds battle time and drives auto battle until WinStage or LoseStage sets
 * endRx, which shuts out both until the next load. The steps of a load live in load_ and those of
 * an end in disposableGame, so clearing a group gives up what it holds. Pauses are counted, and
 * the speed is 0 while anyone holds one.
 */
#include "game/battle/flow/GameController.h"

#include "engine/app/Window.h"
#include "engine/base/Log.h"
#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "engine/core/World.h"
#include "game/app/AudioController.h"
#include "game/app/PopupManager.h"
#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/DeckGameController.h"
#include "game/battle/flow/EnemyTower.h"
#include "game/battle/flow/MercenaryController.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/flow/WaveController.h"
#include "game/battle/units/BulletController.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/battle/view/BackgroundController.h"
#include "game/battle/view/CameraController.h"
#include "game/battle/view/CombatVFXController.h"
#include "game/battle/view/DamageLineController.h"
#include "game/battle/view/HealthBarController.h"
#include "game/battle/view/UIMainGameplay.h"
#include "game/data/AudioEnums.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/meta/MissionController.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/state/MissionModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/SettingModel.h"
#include "game/state/StatisticModel.h"

namespace {

/// Whoever waits for a load goes on when it is done, and ends when it was given up.
struct LoadEnd {
  Completion<bool> loaded;
  // Also runs after the End(true) at the close of Load, so the first answer must be the one that
  // counts. When load_ is cleared midway this is the only answer, and LoadStage stops waiting.
  ~LoadEnd() { loaded.End(false); }
};

/// A load or an end that fails must not leave the player on a dead field.
Task<> LeaveOnError(Task<> step) try { co_await std::move(step); } catch (const std::exception& error) {
  LogError("the battle can't go on: {}", error.what());
  GameController::ExitGameMode();
  LoadScene("4-menu");
}

}  // namespace

/// Somebody who holds the battle still.
class BattleHold : public GroupItem {
 public:
  explicit BattleHold(GameController& game) : game_(&game) { game.CountHolders(1); }
  void OnEnd() override {
    if (game_ && !game_->object().IsDestroyed()) game_->CountHolders(-1);
  }

 private:
  Ref<GameController> game_;
};

// Steps

void GameController::OnStart() {
  AudioController::instance->PlayMusic(AudioKey::music_combat);
  SetGameSpeed(GetPlayerModel<SettingModel>().GetGameSpeedValue());
  gameSpeedRx.Subscribe(subs, [this] { TellCooldowns(); });
  RewardController::onFood.Subscribe(subs, [this](double food) { GetStatTowerAlly().AddFood(food); });
  Interval(subs, 1, [this, hasBegun = false]() mutable {
    hasBegun |= timeStart > 0;  // from then on also while another stage is loaded
    if (hasBegun) GetPlayerModel<StatisticModel>().playtimeSeconds += 1;
  });
  Bound(subs, Begin());
}

Task<> GameController::Begin() {
  co_await Frames(1);  // everybody in the scene listens by then
  co_await LoadStage(true);
}

void GameController::OnUpdate() {
  if (!isPausedRx_.Get() && !IsOver()) {
    OnAutoBattle();
    Window::KeepScreenOn();
  }
  timeStart += BattleDelta();
  // Stands still from the win on, while timeStart goes on: a win at 58 seconds keeps a star with a
  // limit of 60, however long the result stays open.
  if (endRx.Get() != BattleEnd::won) starTime_ = timeStart;
}

void GameController::OnBackground(bool hidden) {
  if (!hidden) return;
  SaveModel();
  PlayerModelManager::instance->UploadPlayerData().Detach();
  UIMainGameplay::instance->OnClickBtnBack();
}

// Speed

float GameController::SpeedFactor() const { return SpeedTypeExtension::ToSpeedFormat(gameSpeedRx.Get()); }

float GameController::BattleDelta() { return instance ? Clock::Delta() * instance->SpeedFactor() : 0; }

void GameController::SetGameSpeed(GameSpeedType type) {
  gameSpeedStorage_ = type;
  // During a hold only the stored speed changes; CountHolders puts it into force when the last
  // hold ends.
  if (!isPausedRx_.Get()) gameSpeedRx = type;
}

Keep<GroupItem> GameController::Pause(Subscriptions& group) {
  Keep<GroupItem> hold(new BattleHold(*this));
  group.Add(*hold);
  return hold;
}

void GameController::CountHolders(int more) {
  // Two holds make 2; when one ends, 1 is left and the speed stays no_speed. At 0 the stored speed
  // returns. Each hold must therefore take back exactly the 1 that it added.
  holders_ += more;
  isPausedRx_ = holders_ > 0;
  gameSpeedRx = holders_ > 0 ? GameSpeedType::no_speed : gameSpeedStorage_;
}

void GameController::TellCooldowns() {
  AllyController::instance->SetSpeed(SpeedFactor());
  AbilityController::instance->SetSpeed(SpeedFactor());
  MonsterController::instance->SetSpeed(SpeedFactor());
}

void GameController::StopAuto() {
  isAutoBattleRx = false;
  isBreakthroughRx = false;
}

// Stages

Task<> GameController::LoadStage(bool loadWave) {
  load_.Clear();
  disposableGame.Clear();
  Completion<bool> loaded;
  Bound(load_, LeaveOnError(Load(loadWave, loaded)));
  // A load that was given up answers false. Its caller then waits for good instead of going on as
  // if the stage were there.
  if (!co_await loaded) co_await Never{};
}

Task<> GameController::Load(bool loadWave, Completion<bool> loaded) {
  LoadEnd loadEnd{loaded};
  // Belongs to load_, so a load that is given up also lets go of the battle.
  loading_ = Pause(load_);
  PlayerModelManager::instance->FlushModels();  // what the last battle brought; nobody sees the disk take its time
  endRx = BattleEnd::none;
  OnEventLoadStage.Raise();
  ClearField();
  // False only on the first try of a stage with waves: LoadNextStage sets retryCount to 0, and
  // RestartStage raises it before it loads.
  MercenaryController::instance->InitMercenary(!loadWave || retryCount > 0);
  CombatBuffController::instance->LoadBuff();
  CombatVFXController::LoadUnitBuffVFX();
  TowerController::instance->LoadTower();
  // Awaited only after the skills and the deck, but before OnEventResourceLoaded, which promises
  // that everything is there.
  Task<> background = BackgroundController::instance->LoadBackground();
  AbilityController::instance->LoadSpecialAbility();
  DeckGameController::instance->LoadDeck();
  co_await std::move(background);
  OnEventResourceLoaded.Raise();
  co_await OnGameModeLoaded();
  // While the mode's hook waits, as the frozen event does for its tutorial, no wave is loaded yet.
  if (loadWave) WaveController::instance->LoadWave(true);
  loading_->End();
  OnEventStageLoaded.Raise();
  if (World::IsInBackground()) UIMainGameplay::instance->OnClickBtnBack();  // nobody looks: it waits
  co_await OnGameModeEndLoaded();
  loaded.End(true);
}

void GameController::ClearField() {
  timeStart = starTime_ = 0;
  dicSkillUsed.Clear();
  cacheMonsterCount.Clear();
  killsToReward_.Clear();
  CameraController::instance->SetZoom(ZoomType::normal);
  DamageLineController::ResetData();
  HealthBarController::ResetData();
  BulletController::instance->ResetData();
  WaveController::instance->StopWave();
  MonsterController::instance->LoadMonster();
  AllyController::instance->LoadAlly();
  CombatVFXController::ResetData();
  CameraController::instance->InitDragging();
  // Reads the star table of the current location, so InitGameMode must have set the new stage
  // before the load.
  InitProgressAchievement();
}

Task<> GameController::OnGameModeEndLoaded() {
  co_await Frames(1);
  TowerController::instance->towerEnemy->SetupTowerVisualSkill();
  if (partType() == PartType::tutorial_mode) co_return;  // its place is that of the story's first stage
  auto& statistics = GetPlayerModel<StatisticModel>();
  // Asked before SetPlayed records this visit, after which it would no longer be the first.
  isFirstPlay_ = statistics.IsFirstPlay(partType(), location());
  statistics.SetPlayed(partType(), location());
  statistics.Save();
}

Task<> GameController::LoadNextStage() {
  retryCount = 0;
  PopupManager::instance->CloseAllPopup();  // offers of this stage must not outlive what they sell
  InitGameMode(StageController::TryGetNextStage(partType(), location()).value_or(location()), partType());
  AbilityController::instance->ResetAbility();
  CombatBuffController::instance->ResetBuff();
  co_await LoadStage(true);
}

Task<> GameController::RestartStage() {
  OnRestartStage();
  co_await LoadStage(true);
}

void GameController::OnRestartStage() {
  ++retryCount;
  for (CombatBuff* revival : CombatBuffController::instance->GetBuffs(BuffType::buy_buff)) revival->BeginAnew();
  AbilityController::instance->ResetAbility();
  AllyController::instance->DisablePlacement();
  WaveController::instance->StopWave();
  SaveModel();
  PlayerModelManager::instance->UploadPlayerData().Detach();
}

void GameController::SaveModel() { GetPlayerModel<MissionModel>().Save(); }

// The end

void GameController::WinStage() {
  if (IsOver()) return;
  // Counted before endRx changes, so whoever listens to that already finds the star for clearing
  // the stage earned.
  UpdateProgressAchievement(StageAchieveConditionType::stage_clear_stage, 1);
  endRx = BattleEnd::won;
  // Whoever leaves an endless run has won none.
  if (!TowerController::instance->towerEnemy->isAlive())
    MissionController::UpdateProgress(MissionType::stage_clear, 1, true);
  OnEventWinStage.Raise();
  StopField();
  PopupManager::instance->CloseAllPopup();
  // Tied to this battle: the next LoadStage clears the group, and with it whatever this still
  // waits for.
  Bound(disposableGame, LeaveOnError(OnCompleteGameMode()));
}

void GameController::LoseStage() {
  if (IsOver()) return;
  endRx = BattleEnd::lost;
  ++stageDefeatCount;
  OnEventLoseStage.Raise();
  StopField();
  Bound(disposableGame, LeaveOnError(OnLoseGameMode()));
}

void GameController::StopField() {
  if (loading_ && !loading_->IsEnded()) load_.Clear();  // who leaves a run while it is announced doesn't begin it
  WaveController::instance->StopWave();
  MonsterController::instance->StandbyEnemies();
  AllyController::instance->StandbyAllies();
  AllyController::instance->DisablePlacement();
  TowerController::instance->StopTower();
}

// The field

Vec2 GameController::LimitPos(Vec2 nextPos, bool apply_x_axis) const {
  const auto& settings = GetConfig<GeneralConfig>();
  nextPos.y = std::max(std::min(nextPos.y, settings.limit_combat_y_max()), settings.limit_combat_y_min());
  const auto& towers = *TowerController::instance;
  // With the castles at x 0 and 20, -3 becomes 0 and 25 becomes 20. The player's castle must be
  // the one with the smaller x. While either is missing, x stays as it is.
  if (apply_x_axis && towers.towerAlly && towers.towerEnemy)
    nextPos.x =
        std::min(std::max(nextPos.x, towers.towerAlly->GetFootPosition().x), towers.towerEnemy->GetFootPosition().x);
  return nextPos;
}

TowerStatBase& GameController::GetStatTowerAlly() const { return TowerController::instance->towerAlly->stat; }
