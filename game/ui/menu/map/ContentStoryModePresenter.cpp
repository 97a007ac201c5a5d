/*
 * Lets the player pick a chapter of the story from a list of parts and a list of the chosen part's
 * chapters. The chosen part is the panel's own value, partIndexRx: a click on a part changes it
 * and refills the chapters, but the map stays as it is. Only a click on an open chapter passes the
 * choice to MenuController and closes the panel. Parts are made once, while the copies for
 * chapters are set up again on each refill.
 */
#include "game/ui/menu/map/ContentStoryModePresenter.h"

#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/Refusal.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/meta/StageController.h"
#include "game/meta/TreasureController.h"
#include "game/ui/menu/ContentController.h"
#include "game/ui/shell/MenuController.h"

COMPONENT(ContentStoryModePresenter);
COMPONENT(ItemPartStoryModePresenter);
COMPONENT(ItemChapterStoryModePresenter);

namespace {

constexpr PartType story = PartType::mode_story;

}  // namespace

void ContentStoryModePresenter::OnShow() {
  BaseContentPresenter::OnShow();
  // Starts from the part that is on the map, so one that was merely looked at last time is
  // forgotten.
  partIndexRx = MenuController::instance->selectedPartIndexRx.Get();
  partIndexRx.Notify();  // stars and the way so far may have changed
}

void ContentStoryModePresenter::OnStart() {
  for (Ref<Button> button : btnCloses) button->onClick.Subscribe(subs, [this] { CloseContent(); });
  for (const StagePartConfigItem* part : GetConfig<StagePartConfig>().GetConfigs(story))
    if (ContentController::IsUnlockedFromPartContentIndex(part->Part()))
      Instantiate<ItemPartStoryModePresenter>(itemPartStoryMode, *parent).Setup(part->Part(), partIndexRx);
  partIndexRx.Subscribe(subs, [this](int part) { ShowChapters(part); });
}

void ContentStoryModePresenter::ShowChapters(int part) {
  chapters_.HideAll();
  const auto* row = GetConfig<StagePartConfig>().GetConfigByPart(story, part);
  // Without a row for the part the list stays empty, as row is tested before it is followed.
  // Chapters count from 1 and copies from 0, so chapter 3 takes copy 2.
  for (int chapter = 1; row && chapter <= StageController::MaxChapter(*row); ++chapter) {
    Object& copy = chapters_.Take(itemChapterStoryMode, *parentChapter, chapter - 1);
    copy.SetActive(true);
    copy.Get<ItemChapterStoryModePresenter>()->Setup(part, chapter, {this, [this] { CloseContent(); }});
  }
}

void ItemPartStoryModePresenter::Setup(int part, Rx<int>& chosen) {
  imgBG->SetPicture(AssetManager::instance->LoadBGPartStoryMode(part));
  txtTitle->SetKeyAndParameters(LocalizedHelper::Part, {part});
  txtName->SetKey(LocalizedHelper::GetKeyTitlePartMode(story, part));
  // Following the location in the story keeps the lock and the count of cleared stages current,
  // although the entry is set up just once.
  StageController::GetLocation(story).Subscribe(subs, [this, part] {
    const bool isOpen = StageController::IsUnlocked(story, part);
    imgLock->SetActive(!isOpen);
    grayscale->SetGrayscale(isOpen ? 0 : 1);
    txtName->label().SetColor(scriptableColorStatus->GetColor(isOpen));
    txtStageCleared->SetParameters({fmt::format("{}/{}", StageController::GetCountStageCleared(story, part),
                                                StageController::GetTotalStage(story, part))});
  });
  chosen.Subscribe(subs, [this, part](int shown) {
    imgSelected->SetActive(shown == part);
    btnSelect->SetInteractable(shown != part);
  });
  // The lock is tested at the click, since the part may have opened after Setup. The value is held
  // by reference and belongs to the panel, which must outlive this entry.
  btnSelect->onClick.Subscribe(subs, [part, &chosen] {
    if (StageController::IsUnlocked(story, part)) chosen = part;
  });
}

void ItemChapterStoryModePresenter::Setup(int part, int chapter, Action<> onClosePopup) {
  // The copy may have stood for another chapter before. If its old subscriptions stayed, one click
  // would select that chapter as well as the new one.
  disposables_.Clear();
  const int first = StageController::GetFirstLocation(story, part, chapter);
  txtTitle->SetKeyAndParameters(LocalizedHelper::Chapter, {chapter});
  txtName->SetKey(StageController::GetChapter(story, part, chapter)->name_text);
  txtStarCollected->SetText(fmt::format("{}/{}", StageController::GetTotalStarCollected(story, part, chapter),
                                        StageController::GetMaxStar(story, part, chapter)));
  txtTreasure->SetText(fmt::format("{}/{}", TreasureController::GetTotalTreasureItemCollected(story, part, chapter),
                                   TreasureController::GetTotalTreasureItem(story, part, chapter)));
  StageController::GetLocation(story).Subscribe(disposables_, [this, first] {
    // A chapter counts as open once its first stage is unlocked.
    const bool isOpen = StageController::IsUnlockedLocation(story, first);
    btnSelect->object().Get<Image>()->SetPicture(isOpen ? openSpr : lockedSpr);
    UIGrayscale::Apply(*icons, isOpen ? 0 : 1);
    objLock->SetActive(!isOpen);
  });
  MenuController& menu = *MenuController::instance;
  // Both numbers have to match, because chapters count from 1 in each part: chapter 2 of part 1
  // isn't chapter 2 of part 3.
  objCurrent->SetActive(menu.selectedPartIndexRx.Get() == part && menu.selectedChapterIndexRx.Get() == chapter);
  btnSelect->onClick.Subscribe(disposables_, [part, chapter, first, close = std::move(onClosePopup)] {
    // Refuse is reached only for a locked chapter; the selection then stays as it was and the
    // panel remains open.
    if (!StageController::IsUnlockedLocation(story, first) && Refuse("uitext_go_map_not_unlocked")) return;
    MenuController::instance->SelectMap(story, part, chapter);
    close();
  });
}
