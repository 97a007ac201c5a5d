/*
 * Links the enums for menus, tabs, missions, notifications and tutorials, so that one part of the
 * interface can find its counterpart in another. The functions share no state and mostly look a
 * value up in a short table with a fallback. That fallback matters to callers: it is often
 * undefined, but some functions choose a real destination such as battle or the first tab. Where
 * names are matched or built from text, the spelling of the enum values is part of the contract.
 */
#include "game/data/ContentTypeExtensions.h"

#include "game/data/GuideEnums.h"
#include "game/data/Match.h"

// Finds the notification with the same name, so main_summon_open gives
// NotificationType::main_summon_open. An index without a namesake gives undefined.
NotificationType ContentIndexExt::ToNotificationType(ContentIndex index) {
  // Settled before the lookup, so these two stay without a notification even if a value of that
  // name exists.
  if (IsOneOf(index, {ContentIndex::buff_shop_stage_open, ContentIndex::game_review_popup_open}))
    return NotificationType::undefined;
  return EnumFromName<NotificationType>(EnumName(index)).value_or(NotificationType::undefined);
}
// Part 3 looks for story_mode_open_part_3. A number without such a value gives undefined, so
// callers need no range check.
ContentIndex ContentIndexExt::ToContentIndexPart(int32_t part) {
  return EnumFromName<ContentIndex>(fmt::format("story_mode_open_part_{}", part)).value_or(ContentIndex::undefined);
}

int32_t ContentTypeExt::ToSubTabIndexSummonShop(ContentType type) { return type == ContentType::shop ? 1 : 0; }

// Here all means character, gem and summon; tower upgrades are reached only through the tower
// value.
std::vector<ContentType> ContentUpgradeTypeExt::ToRequireTypes(ContentUpgradeType type) {
  using C = ContentType;
  if (type == ContentUpgradeType::all) return {C::upgrade_character, C::upgrade_gem, C::upgrade_summon};
  if (type == ContentUpgradeType::character) return {C::upgrade_character};
  if (type == ContentUpgradeType::tower) return {C::upgrade_tower};
  return {};
}

std::vector<ContentType> FilterTypeExtension::ToContentType(FilterType type) {
  using C = ContentType;
  using F = FilterType;
  // The union of the four single tower filters below, so a new tower filter has to be added in
  // both places.
  if (type == F::all_tower)
    return {C::upgrade_tower, C::upgrade_tower_arrow, C::upgrade_tower_elixir, C::upgrade_tower_unit};
  if (type == F::tower) return {C::upgrade_tower};
  if (type == F::tower_arrow) return {C::upgrade_tower_arrow};
  if (type == F::tower_elixir) return {C::upgrade_tower_elixir};
  if (type == F::tower_unit) return {C::upgrade_tower_unit};
  return {};
}

// Knows only the collection; entries under battle need the overload that also takes the part.
ContentIndex MenuContentTypeExt::ToContentIndex(MenuContentType type) {
  return type == MenuContentType::collection ? ContentIndex::main_collection_open : ContentIndex::undefined;
}
// Both event parts open with the same index. A menu other than battle gives undefined whatever the
// part is.
ContentIndex MenuContentTypeExt::ToContentIndex(MenuContentType type, PartType partType) {
  using C = ContentIndex;
  if (type != MenuContentType::battle) return C::undefined;
  return Match<PartType, C>(partType,
                            {{PartType::mode_story, C::story_mode_open},
                             {PartType::mode_infinite, C::infinity_mode_open},
                             {PartType::event_normal, C::event_mode_open},
                             {PartType::event_frozen, C::event_mode_open}},
                            C::undefined);
}
MissionContentLocationType MenuContentTypeExt::ToMissionContentLocationType(MenuContentType) {
  return MissionContentLocationType::battle;
}

// Rests on the table in ToMenuContentType, so adding a pair there also makes that notification
// count as content.
bool NotificationTypeExt::IsContent(NotificationType type) {
  return ToMenuContentType(type) != MenuContentType::undefined;
}
MenuContentType NotificationTypeExt::ToMenuContentType(NotificationType type) {
  using N = NotificationType;
  using M = MenuContentType;
  return Match<N, M>(type,
                     {{N::main_collection_open, M::collection},
                      {N::main_upgrade_open, M::upgrade_and_deck},
                      {N::main_summon_open, M::summon}},
                     M::undefined);
}

MissionType MissionCategoryTypeExt::ToAllMissionType(MissionCategoryType type) {
  using C = MissionCategoryType;
  using M = MissionType;
  return Match<C, M>(type,
                     {{C::daily_mission, M::clear_all_daily_missions},
                      {C::weekly_mission, M::clear_all_weekly_missions},
                      {C::monthly_mission, M::clear_all_monthly_missions}},
                     M::undefined);
}

// Falls back to the battle menu, so the result can always be opened, while ToContentIndex below
// gives undefined for the same unlisted location.
MenuContentType MissionContentLocationTypeExt::ToMenuContentType(MissionContentLocationType type) {
  using L = MissionContentLocationType;
  using M = MenuContentType;
  return Match<L, M>(type, {{L::upgrade, M::upgrade_and_deck}, {L::shop, M::shop}, {L::summon, M::summon}}, M::battle);
}
ContentIndex MissionContentLocationTypeExt::ToContentIndex(MissionContentLocationType type) {
  using L = MissionContentLocationType;
  using C = ContentIndex;
  return Match<L, C>(
      type, {{L::upgrade, C::upgrade_unit_open}, {L::shop, C::summon_shop_open}, {L::summon, C::summon_gem_open}},
      C::undefined);
}

// Several shortcuts share one index: the five shop shortcuts all depend on summon_shop_open. The
// infinity and endless modes are each listed under two names, and both must stay in step.
ContentIndex TooltipShortcutTypeExtension::ToContentIndex(TooltipShortcutType type) {
  using T = TooltipShortcutType;
  using C = ContentIndex;
  return Match<T, C>(type,
                     {{T::upgrade, C::upgrade_deck_open},
                      {T::upgrade_unit, C::upgrade_unit_open},
                      {T::upgrade_tower, C::upgrade_tower_open},
                      {T::shop, C::summon_shop_open},
                      {T::shop_package, C::summon_shop_open},
                      {T::shop_ad, C::summon_shop_open},
                      {T::shop_gem, C::summon_shop_open},
                      {T::shop_gold, C::summon_shop_open},
                      {T::achievement, C::achive_reward_open},
                      {T::pass_summon, C::pass_summon_open},
                      {T::collection, C::main_collection_open},
                      {T::treasure_buff, C::treasure_buff_open},
                      {T::summon, C::main_summon_open},
                      {T::mode_infinity, C::infinity_mode_open},
                      {T::infinity_mode, C::infinity_mode_open},
                      {T::mode_endless, C::endless_mode_open},
                      {T::endless_mode, C::endless_mode_open},
                      {T::event_normal, C::event_mode_open},
                      {T::event_frozen, C::event_mode_open}},
                     C::undefined);
}

// Counts from 1, so 1 gives part_one and 3 gives the value two after it. This needs the seven
// parts to have consecutive numbers in SubTabType.
SubTabType SubTabTypeExtension::ToSubTabTypePart(int32_t val) {
  if (val < 1 || val > 7) return SubTabType::undefined;
  return static_cast<SubTabType>(static_cast<int32_t>(SubTabType::part_one) + val - 1);
}

// 0 is the fallback as well as a tab index, so an unknown type can't be told from the first tab.
int32_t SubTabUpgradeAndDeckExt::ToIndexSubTabUpgradeAndDeck(SubTabUpgradeAndDeck type) {
  return Match<SubTabUpgradeAndDeck, int32_t>(
      type, {{SubTabUpgradeAndDeck::upgrade, 1}, {SubTabUpgradeAndDeck::tower, 2}}, 0);
}

// The defeat in story mode counts as in battle too.
bool TutorialOpenContentTypeExt::IsInBattle(TutorialOpenContentType type) {
  using T = TutorialOpenContentType;
  return IsOneOf(type, {T::first_battle, T::stage_battle, T::stage_battle_story_mode, T::stage_battle_event_normal,
                        T::stage_battle_event_frozen, T::stage_battle_infinity_mode, T::stage_defeat_story_mode});
}

// North is positive y and east positive x, so north_west is (-1, 1). A location without an entry
// lands in the middle.
Vec2 TutorialScriptTextLocationTypeExt::GetPoint(TutorialScriptTextLocationType type) {
  using T = TutorialScriptTextLocationType;
  return Match<T, Vec2>(type,
                        {{T::north_west, {-1, 1}},
                         {T::north, {0, 1}},
                         {T::north_east, {1, 1}},
                         {T::west, {-1, 0}},
                         {T::east, {1, 0}},
                         {T::west_south, {-1, -1}},
                         {T::south, {0, -1}},
                         {T::south_east, {1, -1}}},
                        {0, 0});
}

namespace {

/// Both modes with seasons share their texts. Nothing for what isn't sent.
std::string TextOf(PushNotificationType type) {
  using P = PushNotificationType;
  // Replaced before the range check, so the check and the name below both see the infinite mode's
  // value.
  if (type == P::endless_mode_season_end) type = P::infinite_mode_season_end;
  if (type == P::endless_mode_season_start) type = P::infinite_mode_season_start;
  // Relies on the order of the enum: a new notification gets a text only if it stands between
  // game_login and daily_mission_reset.
  return type < P::game_login || type > P::daily_mission_reset ? "" : EnumName(type);
}

}  // namespace

// For game_login this gives key_title_notification_game_login.
std::string PushNotificationTypeExt::GetLocalizeKeyTitle(PushNotificationType type) {
  std::string text = TextOf(type);
  // Keeps the result empty instead of returning a bare prefix, so callers can test for a missing
  // text.
  return text.empty() ? "" : "key_title_notification_" + text;
}
// Uses the same TextOf as the title, so a type has either both keys or neither.
std::string PushNotificationTypeExt::GetLocalizeKeyDescription(PushNotificationType type) {
  std::string text = TextOf(type);
  return text.empty() ? "" : "key_desc_notification_" + text;
}

// Anything but near leaves the size unchanged.
float MapZoomTypeExtension::ToZoomValue(MapZoomType type) { return type == MapZoomType::near ? 1.5f : 1.f; }
