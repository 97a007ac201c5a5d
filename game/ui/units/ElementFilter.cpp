/*
 * Turns presses into changes of the caller's list and paints the buttons from that list alone,
 * never from the press itself.
 */
#include "game/ui/units/ElementFilter.h"

#include "game/ui/widgets/UIGrayscale.h"

COMPONENT(ElementFilter);

namespace {
// `btnElements` needs a button for each of these, in this order; at() throws when one is short.
const std::vector elements = {ElementalType::fire, ElementalType::wind, ElementalType::water};
}  // namespace

void ElementFilter::Setup(RxList<ElementalType>& chosen) {
  for (size_t i = 0; i < elements.size(); ++i)
    btnElements.at(i)->onClick.Subscribe(subs, [&chosen, element = elements[i]] {
      if (!chosen.Remove(element)) chosen.Add(element);
    });
  btnAll->onClick.Subscribe(subs, [&chosen] {
    // With fire and wind chosen a press adds water; with all three it empties the list.
    bool all = chosen.size() == elements.size();
    chosen.Assign(all ? std::vector<ElementalType>{} : elements);
  });
  chosen.Subscribe(subs, [this, &chosen] {
    auto show = [](Ref<Button> button, bool isOn) { UIGrayscale::Apply(button->object(), isOn ? 0.f : 1.f); };
    for (size_t i = 0; i < elements.size(); ++i) show(btnElements[i], chosen.Contains(elements[i]));
    show(btnAll, chosen.size() == elements.size());
  });
}
