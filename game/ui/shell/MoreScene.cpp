/*
 * Dresses the page from the MorePage that MoreManager holds and ties its buttons to actions.
 * Close, start and the back button all just close the page through MoreManager, while each
 * promoted game gets a copy of the template that opens its own package.
 */
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/PopupManager.h"
#include "game/services/MoreManager.h"
#include "game/services/Pages.h"

/// The page with other games of the house. All its pictures come with them.
class MoreScene : public Component {
  FIELDS(Component, imgBackground, btnClose, btnStart, btnGotIt, btnMore, games, game)
  void OnStart() override {
    const MorePage& page = MoreManager::instance->Page();
    imgBackground->SetPicture(page.background);
    auto bind = [this](Ref<Button> button, const Picture& picture, auto press) {
      button->object().Get<Image>()->SetPicture(picture);
      button->onClick.Subscribe(subs, press);
    };
    auto close = [] { MoreManager::instance->Close(); };
    bind(btnClose, page.close, close);
    bind(btnStart, page.start, close);
    // The wish to be left alone is noted before the page closes.
    bind(btnGotIt, page.gotIt, [close] {
      MoreManager::SetAutoIgnore(true);
      close();
    });
    // Not through bind, since Pages::Bind takes care of the press here.
    btnMore->object().Get<Image>()->SetPicture(page.more);
    Pages::Bind(btnMore, Page::makers);
    for (const PromotedGame& one : page.games) {
      Object& item = Instantiate(game, *games);
      bind(item.Get<Button>(), page.iconBack, [package = one.package] { Pages::OpenGame(package); });
      // The button's own image already has the shared back; the icon goes into the last image
      // found.
      item.GetBelow<Image>().back()->SetPicture(one.icon);
    }
    PopupManager::instance->onClickBtnBack.Subscribe(subs, close);
  }

  Ref<Image> imgBackground;
  Ref<Button> btnClose, btnStart, btnGotIt, btnMore;
  Ref<Object> games;
  Template game;
};
COMPONENT(MoreScene);
