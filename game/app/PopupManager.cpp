/*
 * Keeps the list of open popups, the shade below the topmost one and the way of the back key. A
 * popup enters the list through Add once its template is loaded, and leaves it through Remove as
 * soon as its closing begins. Each change of the list places the shade anew.
 */
#include "game/app/PopupManager.h"

#include <algorithm>
#include <climits>

#include "engine/core/World.h"
#include "engine/ui/Pointer.h"
#include "game/app/AssetManager.h"
#include "game/app/BaseContentPresenter.h"
#include "game/app/HangingList.h"

COMPONENT(PopupManager);

void PopupManager::OnUpdate() {
  if (!Input::IsBack() || HangingList::CloseLast()) return;
  if (!lPopups.empty() && !lPopups.back()->IsTouchable()) return;  // it has just come by itself
  // Walks over a copy, since a popup that takes the key may close itself or others and so change
  // the list.
  for (Ref<BasePopup> popup : std::vector(lPopups))
    if (popup && popup->TakesBack()) return;
  if (lPopups.empty()) {
    (BaseContentPresenter::isContentOpen ? onClickBtnBackContent : onClickBtnBack).Raise();
  } else if (Ref<BasePopup> top = lPopups.back(); top->canCloseByBackKey && top->allowClose) {
    ClosePopup(top);
  }
}

Task<Template> PopupManager::LoadPopup(std::string name, bool staysOverScenes) {
  // From now on nothing below takes a touch: a hasty second click must not open a second popup.
  struct Cover {
    explicit Cover(PopupManager& manager) : popups(manager) {
      if (!popups.shade) return;
      popups.shade->Cover(true);
      popups.shade->object().SetSiblingIndex(INT_MAX);
    }
    Cover(const Cover&) = delete;
    ~Cover() { popups.PlaceShade(); }
    PopupManager& popups;
  };
  // Becomes empty when this scene goes, which tells after the wait whether it is still the same
  // one.
  Ref<Object> scene(&World::Root(Lifetime::scene));
  Template pattern;
  {
    // Its scope ends before the wait below that never resumes; otherwise the cover would stay up
    // for good. It also ends when loading throws.
    const Cover cover(*this);
    pattern = co_await AssetManager::instance->LoadTemplate(pathPopupFolder, name);
  }
  if (!scene && !staysOverScenes) co_await Never{};
  co_return pattern;
}

void PopupManager::Add(BasePopup& popup, bool staysOverScenes) {
  if (!staysOverScenes) World::EndWithScene(popup.object());
  lPopups.emplace_back(&popup);
  PlaceShade();
}

void PopupManager::ClosePopup(Ref<BasePopup> popup) {
  if (!popup || !popup->BeginClosing()) return;
  // Taken off the list before the animation, so the shade and the back key pass to the next popup
  // at once.
  Remove(*popup);
  popup->OnClosePopup(true);
}

void PopupManager::CloseAllPopup() {
  for (Ref<BasePopup> popup : std::vector(lPopups)) {  // closing one may open or close others
    if (!popup || !popup->BeginClosing()) continue;
    Remove(*popup);
    popup->OnClosePopup(false);
  }
}

void PopupManager::Remove(BasePopup& popup) {
  std::erase(lPopups, Ref<BasePopup>(&popup));
  PlaceShade();
}

void PopupManager::PlaceShade() {
  if (!shade) return;
  shade->Cover(!lPopups.empty());
  if (lPopups.empty()) return;
  // Moving the shade up from below shifts the popup down by one. With the shade at 1 and the popup
  // at 4, index 3 puts it right beneath; with the shade at 5 and the popup at 3, index 3 pushes
  // the popup to 4.
  int top = lPopups.back()->object().SiblingIndex(), now = shade->object().SiblingIndex();
  shade->object().SetSiblingIndex(now < top ? top - 1 : top);
}
