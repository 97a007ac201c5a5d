/*
 * Leafs through the pages of one help topic. The page number is a reactive value that the arrows
 * change, and each change has ShowPage rebuild the body from the config. The first entry of a page
 * fills the fixed heading and picture, and the others become widgets under contentParent, with a
 * link to the chances at the end where there is one.
 */
#include "game/ui/guide/PopupInformation.h"

#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/GuideEnums.h"
#include "game/services/Pages.h"
#include "game/ui/summon/PopupSummonRate.h"

COMPONENT(PopupInformation);
COMPONENT(InformationLinkItemPresenter);

namespace {

void LoadImageContent(Image& image, const std::string& name) {
  image.object().SetActive(name != NONE_STR);
  if (name == NONE_STR) return;
  // If the picture cannot be loaded, the image keeps the one it had.
  if (Picture picture = AssetManager::instance->LoadInformationImage(name)) image.SetPicture(picture);
}

Task<> ShowChancesOfCalls() {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupSummonRate>();
  popup->Setup(*GetConfig<SummonDetailConfig>().GetConfig(SummonType::summon_gem));
}

}  // namespace

void InformationLinkItemPresenter::Setup(LinkButtonType linkButtonType) {
  txtContentName->SetKey(LocalizedHelper::GetKeyInformationLink(linkButtonType));
  if (linkButtonType == LinkButtonType::drop_item) return Pages::Bind(btnGo, Page::dropChances);
  // The web page has precedence; without one the popup in the game tells the chances.
  if (Pages::Has(Page::summonChances)) return Pages::Bind(btnGo, Page::summonChances);
  btnGo->onClick.Subscribe(subs, [] { ShowChancesOfCalls().Detach(); });
}

Task<> PopupInformation::Open(InformationIndexType index, int pageDefault) {
  auto popup = co_await PopupManager::instance->OpenPopup<PopupInformation>();
  popup->Setup(index, pageDefault);
}

void PopupInformation::Setup(InformationIndexType index, int pageDefault) {
  // The subscription below keeps this reference, so the config has to outlive the popup.
  const InformationConfigItem& topic = *GetConfig<InformationConfig>().GetConfig(index);
  const auto [first, last] = topic.Pages();
  // A default outside the topic falls back to its first page: with pages 2 to 4, 7 becomes 2. This
  // is set before subscribing, so that no wrong page is drawn.
  pageNumRx = first <= pageDefault && pageDefault <= last ? pageDefault : first;
  pageNumRx.Subscribe(subs, [this, &topic](int page) { ShowPage(topic, page); });
  // There is no check of the range here: ShowPage hides the arrow that would lead past an end.
  btnLeft->onClick.Subscribe(subs, [this] { pageNumRx = pageNumRx.Get() - 1; });
  btnRight->onClick.Subscribe(subs, [this] { pageNumRx = pageNumRx.Get() + 1; });
}

void PopupInformation::ShowPage(const InformationConfigItem& topic, int page) {
  const auto [first, last] = topic.Pages();
  txtTitle->SetKeyAndParameters(LocalizedHelper::GetKeyTitleInfomration(topic.index), {page, last});
  btnLeft->object().SetActive(first < page);
  btnRight->object().SetActive(page < last);
  // Cleared before the check for entries, so a page without any shows no remains of the last one.
  contentParent->DestroyAllChild();
  const auto entries = topic.GetAttributes(page);
  if (entries.empty()) return;
  txtMainTitle->SetKey(entries.front()->main_title_text);
  LoadImageContent(*imgContent, entries.front()->image_resource_ref);
  // Starts at 1, as entry 0 went into the heading. One entry can add up to three widgets, in the
  // order subtitle, picture, text; NONE_STR leaves one out.
  for (size_t i = 1; i < entries.size(); ++i) {
    const auto& entry = *entries[i];
    if (entry.sub_title_text != NONE_STR)
      Instantiate<LocalizedText>(subTitlePresenter, *contentParent).SetKey(entry.sub_title_text);
    if (entry.image_resource_ref != NONE_STR)
      LoadImageContent(Instantiate<Image>(imgContentTemplate, *contentParent), entry.image_resource_ref);
    if (entry.info_text != NONE_STR)
      Instantiate<LocalizedText>(txtContentSubTitle, *contentParent).SetKey(entry.info_text);
  }
  // The link is read from the second entry alone; one set on any other has no effect.
  const LinkButtonType link = entries.size() > 1 ? entries[1]->link_button_type : LinkButtonType::none;
  // The chances of a chest stand beside the chest itself; a page may say more.
  if (link == LinkButtonType::none || (link == LinkButtonType::drop_item && !Pages::Has(Page::dropChances))) return;
  Instantiate<InformationLinkItemPresenter>(informationLinkItemPresenter, *contentParent).Setup(link);
}
