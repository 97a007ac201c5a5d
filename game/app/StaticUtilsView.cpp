/*
 * Gives screens short ways to input, bindings, tweens and a few services of the system. The input
 * functions pass straight on to Input. The bindings subscribe a widget to an observable within the
 * caller's group, and the tween helpers set start, ease and end callback in one call. Clipboard
 * and quitting go through SDL, and the search for a running program reads the proc file system.
 */
#include "game/app/StaticUtilsView.h"

#include <SDL.h>

#include <filesystem>
#include <fstream>

#include "engine/core/Clock.h"
#include "engine/core/Object.h"
#include "engine/ui/Pointer.h"

bool StaticUtils::IsBeginTouchScreen(int type) { return Input::IsDown(type); }
bool StaticUtils::IsTouchingScreen(int type) { return Input::IsHeld(type); }
bool StaticUtils::IsEndTouchScreen(int type) { return Input::IsUp(type); }
Vec2 StaticUtils::GetTouchPosition() { return Input::Position(); }
float StaticUtils::GetMouseScrollDelta() { return Input::Wheel(); }
bool StaticUtils::IsPressBackKey() { return Input::IsBack(); }
bool StaticUtils::IsPressCombinationCtrl(const std::string& keyCode) {
  return Input::HasControl() && Input::IsKeyDown(keyCode);
}
bool StaticUtils::IsPressCombinationAlt(const std::string& keyCode) {
  return Input::HasAlt() && Input::IsKeyDown(keyCode);
}
bool StaticUtils::IsPressCombinationShift(const std::string& keyCode) {
  return Input::HasShift() && Input::IsKeyDown(keyCode);
}

Keep<GroupItem> StaticUtils::SubscribeToFillAmount(Subscriptions& group, const Observable<float>& source,
                                                   Ref<Image> image) {
  // The group may outlive the widget, so the callback holds a Ref and does nothing once the widget
  // is gone.
  return source.Subscribe(group, [image](float fill) {
    if (image) image->fill = fill;
  });
}
Keep<GroupItem> StaticUtils::SubscribeToText(Subscriptions& group, const Observable<std::string>& source,
                                             Ref<Label> label) {
  return source.Subscribe(group, [label](const std::string& text) {
    if (label) label->SetText(text);
  });
}
Keep<GroupItem> StaticUtils::SubscribeToActive(Subscriptions& group, const Observable<bool>& source,
                                               Ref<Object> target) {
  return source.Subscribe(group, [target](bool active) {
    if (target) target->SetActive(active);
  });
}

Tween StaticUtils::ScaleSceneObject(Object& target, float startScale, float endScale, double timeScale, Ease ease,
                                    std::function<void()> doneCallback) {
  // From sets the start, so the object's present scale doesn't matter.
  return TweenScale(target, {endScale, endScale}, timeScale)
      .From(startScale)
      .SetEase(ease)
      .OnEnd(std::move(doneCallback));
}
Tween StaticUtils::MoveUIObject(Object& target, Vec2 startPos, Vec2 endPos, double timeMove, Ease ease,
                                std::function<void()> doneCallback) {
  return TweenPosition(target, endPos, timeMove).From(startPos).SetEase(ease).OnEnd(std::move(doneCallback));
}

void StaticUtils::CopyToClipboard(const std::string& txt) { SDL_SetClipboardText(txt.c_str()); }

void StaticUtils::ExitGame() {
  // Quitting is only queued here. The code after the call still runs, until the event is handled.
  SDL_Event quit{.type = SDL_QUIT};
  SDL_PushEvent(&quit);
}

Picture StaticUtils::CreateColorTexture(const Color& color) {
  // Each part must lie between 0 and 1 to fit two hex digits: 0.5 becomes 128, written 80. Opacity
  // isn't rounded this way, it goes into the SVG as a fraction.
  auto part = [](float share) { return static_cast<int>(std::lround(share * 255)); };
  return Picture::FromSvg(fmt::format(R"(<rect width="1" height="1" fill="#{:02x}{:02x}{:02x}" fill-opacity="{}"/>)",
                                      part(color.r), part(color.g), part(color.b), color.a),
                          {{0, 0}, {1, 1}});
}

bool StaticUtils::IsAppRunning(const std::string& appName) {
  // Longer names are compared by their first 15 characters, so "com.example.mygame" is looked for
  // as "com.example.myg" and another program with the same beginning matches too.
  const std::string wanted = appName.substr(0, 15);  // the system cuts names there
  std::string name;
  // Entries that aren't processes have no readable comm file and are passed over.
  for (const auto& entry : std::filesystem::directory_iterator("/proc"))
    if (std::ifstream file(entry.path() / "comm"); std::getline(file, name) && name == wanted) return true;
  return false;
}

Task<> StaticUtils::DelayNonBreak(double secondsDelay, std::function<bool()> isCancelled) {
  // The end is fixed once, before waiting, so uneven frames don't add up to a longer delay.
  double end = Clock::Now() + secondsDelay;
  co_await Until([=] { return Clock::Now() >= end || (isCancelled && isCancelled()); });
}
