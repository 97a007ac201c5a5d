#pragma once
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/data/GuideEnums.h"
#include "game/data/InformationConfig.h"

/// Leads from a help page to the chances that it speaks of.
class InformationLinkItemPresenter : public Component {
  FIELDS(Component, txtContentName, btnGo)
  void Setup(LinkButtonType linkButtonType);

  Ref<LocalizedText> txtContentName;
  Ref<Button> btnGo;
};

/// The help pages on one topic.
class PopupInformation : public BasePopup {
  FIELDS(BasePopup, txtTitle, btnLeft, btnRight, txtMainTitle, imgContent, contentParent, subTitlePresenter,
         imgContentTemplate, txtContentSubTitle, informationLinkItemPresenter)
  static Task<> Open(InformationIndexType index, int pageDefault);
  /// A page that the topic doesn't have opens its first one.
  void Setup(InformationIndexType index, int pageDefault);

  Ref<LocalizedText> txtTitle, txtMainTitle;
  Ref<Button> btnLeft, btnRight;
  Ref<Image> imgContent;
  Ref<Object> contentParent;
  Template subTitlePresenter, imgContentTemplate, txtContentSubTitle, informationLinkItemPresenter;
  Rx<int> pageNumRx;

 private:
  void ShowPage(const InformationConfigItem& topic, int page);
};
