/*
 * Writes one grey value to the pictures that GetBelow finds for an object.
 */
#include "game/ui/widgets/UIGrayscale.h"

#include "engine/ui/Image.h"

COMPONENT(UIGrayscale);

void UIGrayscale::SetGrayscale(float value) {
  grayscale = value;
  Apply(object(), value);
}

void UIGrayscale::Apply(Object& object, float value) {
  for (Image* image : object.GetBelow<Image>()) image->grey = value;
}
