// The text keys that code, scenes and templates name, and those that code builds from enumerations.
#include "engine/base/Files.h"
#include "game/app/LocalizedHelper.h"
#include "game/data/BaseConfig.h"
#include "game/data/ContentTypeExtensions.h"
#include "game/data/GuideEnums.h"
#include "game/data/ShopEnums.h"
#include "game/data/StatEnums.h"
#include "game/data/TreasureBuffConfig.h"
#include "tools/tables/Check.h"
#include "tools/texts/WrittenTexts.h"

namespace {

using Keys = std::map<std::string, std::string>;  // with who names them

bool IsKey(std::string_view word) {
  // A trailing underscore marks the beginning of a key that code completes: "uitext_rank_" is
  // refused, "uitext_rank_1" passes. Capitals, spaces and dots rule a word out too.
  if (word.ends_with('_') || word.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789_") != word.npos) return false;
  for (const char* start :
       {"name_text_", "uitext_", "ui_text_", "tooltip_text_", "key_title_", "key_desc_", "msg_", "name_infinite_"})
    if (word.starts_with(start)) return true;
  return false;
}

/// Every quoted word of the file that looks like a key.
void AddQuotedKeys(const std::string& file, const std::string& name, Keys& keys) {
  // Every quote mark is tried as an opening one, closing marks included, so the text between two
  // strings is looked at as well. IsKey sorts that out, and no knowledge of the file's language is
  // needed.
  for (size_t at = file.find_first_of("\"'"); at != std::string::npos; at = file.find_first_of("\"'", at + 1)) {
    // The word ends at the next mark of the same kind. With marks at 4 and 11 it starts at 5 and
    // has 11 - 4 - 1 = 6 characters. If no mark follows, min turns npos into the file's size and
    // the word runs to the end.
    std::string_view word(file.data() + at + 1, std::min(file.find(file[at], at + 1), file.size()) - at - 1);
    // try_emplace keeps the first name, so a key used in many files is reported with the one that
    // was read first.
    if (IsKey(word)) keys.try_emplace(std::string(word), name);
  }
}

void AddFolder(const std::filesystem::path& folder, Keys& keys) {
  if (!std::filesystem::exists(folder)) return;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
    if (entry.is_regular_file()) AddQuotedKeys(Files::Read(entry.path()).value(), entry.path().filename(), keys);
}

/// What `build` makes of the members that players can meet.
template <class E>
void AddFamily(const std::function<std::string(E)>& build, Keys& keys) {
  // These three names are markers rather than values, so no text is demanded for them.
  for (const EnumMember& member : EnumMembers<E>())
    if (member.name != "undefined" && member.name != "none" && member.name != "count")
      if (std::string key = build(static_cast<E>(member.value)); IsKey(key)) keys.try_emplace(key, "LocalizedHelper");
}

void AddBuiltKeys(Keys& keys) {
  using namespace LocalizedHelper;
  AddFamily<ElementalType>(GetKeyElementalEndlessMode, keys);
  AddFamily<ElementalType>(GetKeyDescriptionEndlessMode, keys);
  AddFamily<GroupStatType>(GetKeyShortStatInput, keys);
  AddFamily<GroupStatType>(GetKeyStat, keys);
  AddFamily<ShopBuyLimitType>(GetKeyPurchaseLimit, keys);
  AddFamily<ShopTagType>(GetShopTag, keys);
  AddFamily<FilterType>(GetKeyFilterType, keys);
  AddFamily<ApplyTargetType>(GetKeyApplyTargetType, keys);
  AddFamily<MenuContentType>(GetKeyMenuContent, keys);
  AddFamily<RankType>(GetKeyRank, keys);
  AddFamily<RankType>(GetKeySummonSelectTitle, keys);
  AddFamily<MissionType>(GetKeyMissionType, keys);
  AddFamily<GroupGrowthPassType>(GetKeyGrowthPassTabName, keys);
  AddFamily<GrowthPassRequirementType>(GetKeyGrowthPassRequirementType, keys);
  // The lambda leaves out the currency, the second argument that this function can take and
  // AddFamily can't pass.
  AddFamily<ItemType>([](ItemType type) { return GetKeyNotEnoughResource(type); }, keys);
  AddFamily<ClassType>(GetKeyClassType, keys);
  AddFamily<TooltipShortcutType>(GetKeyTooltipContent, keys);
  AddFamily<LinkButtonType>(GetKeyInformationLink, keys);
  AddFamily<InformationIndexType>(GetKeyTitleInfomration, keys);
  AddFamily<Filter3StarType>(GetKey3StarFilter, keys);
  AddFamily<GameTipSubTabType>(GetKeySubTabGameTip, keys);
  AddFamily<PushNotificationType>(PushNotificationTypeExt::GetLocalizeKeyTitle, keys);
  AddFamily<PushNotificationType>(PushNotificationTypeExt::GetLocalizeKeyDescription, keys);
  // For resources the key depends on the currency, so each one from 0 up to count gets its own.
  // These go in without IsKey, so whatever is built must have a text.
  for (int32_t type = 0; type < static_cast<int32_t>(CurrencyType::count); ++type)
    keys.try_emplace(GetKeyNotEnoughResource(ItemType::resource, static_cast<CurrencyType>(type)), "LocalizedHelper");
  for (const TreasureBuffConfigItem& set : GetConfig<TreasureBuffConfig>())
    for (const auto& buff : set.buffAttributes)
      keys.try_emplace(GetKeyTreasureStatCollection(buff.name_text), "TreasureBuffConfig");
}

}  // namespace

void CheckProgramTexts(Report& report) {
  Keys keys;
  // Files come before the built keys: as the first entry stays, a key found in both is reported
  // with the file's name.
  for (const char* folder : {"scenes", "templates"}) AddFolder(Files::Content() / folder, keys);
  AddFolder(Files::Content() / "../game", keys);  // only where the program is made
  AddBuiltKeys(keys);
  const WrittenTexts texts = ReadWrittenTexts();
  // The set unwritten remembers keys across checks: insert says false for one that is already in
  // it, so a key is reported once. It is reached only if the text is missing, so written keys
  // don't get into it.
  for (const auto& [key, by] : keys)
    if (!texts.Find(key) && report.unwritten.insert(key).second)
      report.wrong.push_back(fmt::format("content/localization/texts: {} names \"{}\", which has no text", by, key));
  report.untranslated = texts.unfinished;
}
