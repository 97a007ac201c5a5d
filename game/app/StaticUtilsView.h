#pragma once
#include <functional>
#include <string>

#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "engine/core/Tween.h"
#include "engine/draw/Picture.h"
#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "game/data/Enums.h"

/// What screens ask of the engine: input, bindings, small movements, the program itself.
namespace StaticUtils {

/// Of this frame, whatever lies under the pointer: 0 is the first finger or the left mouse button, 1 the right one, 2
/// the middle one.
bool IsBeginTouchScreen(int type = 0);
bool IsTouchingScreen(int type = 0);
bool IsEndTouchScreen(int type = 0);
/// On the canvas.
Vec2 GetTouchPosition();
float GetMouseScrollDelta();
bool IsPressBackKey();
/// With that key, by SDL's name, going down in this frame.
bool IsPressCombinationCtrl(const std::string& keyCode);
bool IsPressCombinationAlt(const std::string& keyCode);
bool IsPressCombinationShift(const std::string& keyCode);

// The value now and every later one, until the group ends or the widget is gone.
Keep<GroupItem> SubscribeToFillAmount(Subscriptions& group, const Observable<float>& source, Ref<Image> image);
Keep<GroupItem> SubscribeToText(Subscriptions& group, const Observable<std::string>& source, Ref<Label> label);
Keep<GroupItem> SubscribeToActive(Subscriptions& group, const Observable<bool>& source, Ref<Object> target);

Tween ScaleSceneObject(Object& target, float startScale, float endScale, double timeScale, Ease ease,
                       std::function<void()> doneCallback = {});
Tween MoveUIObject(Object& target, Vec2 startPos, Vec2 endPos, double timeMove, Ease ease,
                   std::function<void()> doneCallback = {});

void CopyToClipboard(const std::string& txt);
/// At the end of this frame, as when the window is closed.
void ExitGame();
/// Of one pixel.
Picture CreateColorTexture(const Color& color);
bool IsAppRunning(const std::string& appName);
constexpr PlatformType GetCurrentPlatform() { return PlatformType::Android; }
/// Frame time, or until `isCancelled` says so.
Task<> DelayNonBreak(double secondsDelay, std::function<bool()> isCancelled = {});

}  // namespace StaticUtils
