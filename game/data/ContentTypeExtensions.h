/*
 * Declares the conversions between the content, menu, mission and notification enums, one
 * namespace for each source type. They are plain functions without shared state. Callers should
 * check for undefined or an empty result wherever a value may have no counterpart.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "game/data/Enums.h"
#include "game/data/GuideEnums.h"

namespace ContentIndexExt {
// Undefined where the content has no notification.
NotificationType ToNotificationType(ContentIndex index);
/// What opens a part of the story.
ContentIndex ToContentIndexPart(int32_t part);
}  // namespace ContentIndexExt

namespace ContentTypeExt {
// 1 for the shop and 0 for everything else.
int32_t ToSubTabIndexSummonShop(ContentType type);
}

namespace ContentUpgradeTypeExt {
std::vector<ContentType> ToRequireTypes(ContentUpgradeType type);
}

namespace FilterTypeExtension {
// Empty for filters that don't concern towers.
std::vector<ContentType> ToContentType(FilterType type);
}

namespace MenuContentTypeExt {
ContentIndex ToContentIndex(MenuContentType type);
// The part matters only for the battle menu.
ContentIndex ToContentIndex(MenuContentType type, PartType partType);
MissionContentLocationType ToMissionContentLocationType(MenuContentType type);
}  // namespace MenuContentTypeExt

namespace NotificationTypeExt {
// True exactly when ToMenuContentType finds a menu.
bool IsContent(NotificationType type);
MenuContentType ToMenuContentType(NotificationType type);
}  // namespace NotificationTypeExt

namespace MissionCategoryTypeExt {
MissionType ToAllMissionType(MissionCategoryType type);
}

namespace MissionContentLocationTypeExt {
// Never undefined: unlisted locations lead to battle.
MenuContentType ToMenuContentType(MissionContentLocationType type);
ContentIndex ToContentIndex(MissionContentLocationType type);
}  // namespace MissionContentLocationTypeExt

namespace TooltipShortcutTypeExtension {
ContentIndex ToContentIndex(TooltipShortcutType type);
}

namespace SubTabTypeExtension {
// Takes 1 to 7; other numbers give undefined.
SubTabType ToSubTabTypePart(int32_t val);
}

namespace SubTabUpgradeAndDeckExt {
// Upgrade is 1, tower 2 and the rest 0.
int32_t ToIndexSubTabUpgradeAndDeck(SubTabUpgradeAndDeck type);
}

namespace TutorialOpenContentTypeExt {
bool IsInBattle(TutorialOpenContentType type);
}

namespace TutorialScriptTextLocationTypeExt {
/// From the middle, each part -1, 0 or 1.
Vec2 GetPoint(TutorialScriptTextLocationType type);
}  // namespace TutorialScriptTextLocationTypeExt

namespace PushNotificationTypeExt {
// Empty for a type that has no text, and then the description is empty too.
std::string GetLocalizeKeyTitle(PushNotificationType type);
std::string GetLocalizeKeyDescription(PushNotificationType type);
}  // namespace PushNotificationTypeExt

namespace MapZoomTypeExtension {
// A factor: 1.5 when near, otherwise 1.
float ToZoomValue(MapZoomType type);
}
