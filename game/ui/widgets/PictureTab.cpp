/*
 * Sets a tab's picture, marker and text colour for its selected state.
 */
#include "game/ui/widgets/PictureTab.h"

void PictureTab::Show(bool isSelected, const Picture& icon) {
  imgIcon->SetPicture(icon);
  imgSelected->SetActive(isSelected);
  txtTab->label().SetColor(stYellowGray->GetColor(isSelected));
}
