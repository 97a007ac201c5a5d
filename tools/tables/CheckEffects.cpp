// What battles show: whatever a skill does can be seen, and no effect lies about unused.
#include "engine/base/Files.h"
#include "engine/particle/Effect.h"
#include "engine/skeleton/SkeletonView.h"
#include "game/data/BattleSkillLevelConfig.h"
#include "game/data/CastleSkillKind.h"
#include "game/data/CombatTypeExtensions.h"
#include "game/data/EffectAssets.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemSkillGroupConfig.h"
#include "game/data/Match.h"
#include "game/data/ScriptableAssets.h"
#include "game/data/UnitEnemyConfig.h"
#include "game/data/UnitLevelConfig.h"
#include "game/data/UnitSkillConfig.h"
#include "game/data/UnitSkillStatusEffectConfig.h"
#include "tools/tables/Check.h"

namespace {

using Category = VFXCategoryType;

/// The effects that designers have set, as a battle looks them up.
struct Looks {
  Asset<ScriptableEffectLooks> all{"battle-effects"};
  Asset<ScriptableCustomizeVFX> own{"unit-effects"};

  // undefined is a member with a name like the others, so it is ruled out before the lookup by
  // name.
  bool Has(VFXType type) const { return type != VFXType::undefined && all->Find(EnumName(type)); }
  // Two steps must succeed: the character has an entry for the category, and the look which that
  // entry names exists among the common ones. An entry that points to a missing look counts as
  // none.
  bool HasOwn(const std::string& character, Category category) const {
    const auto* entry = own->Find(character, category);
    return entry && Has(entry->vfxType);
  }
};

/// Whose skills the group holds. A player's unit is drawn by its levels, a monster by its own row.
std::string CharacterOf(const ItemConfigItem& item) {
  // The enemy row is tried first, and if there is one the levels are not searched.
  if (const auto* enemy = GetConfig<UnitEnemyConfig>().GetConfig(item.enemy_unit_detail_ref))
    return enemy->resource_char;
  // No index leads from an item to its levels, so all bands are walked until one is levelled up
  // with this item; the first match gives the character.
  for (const UnitLevelConfigItem& levels : GetConfig<UnitLevelConfig>())
    for (const auto& band : levels.attributes)
      if (band.levelup_item_ref == item.index_name) return band.resource_char;
  // Neither a monster nor a unit with levels: the callers go on with an empty name.
  return {};
}

void CheckStatusEffects(const UnitSkillConfigItem& skill, const std::string& character, TeamType team,
                        const Looks& looks, Report& report) {
  const auto* left = GetConfig<UnitSkillStatusEffectConfig>().GetConfig(skill.status_effect_ref);
  // A skill without a row of status effects has nothing to show, which is no fault.
  if (!left) return;
  for (const auto& effect : left->attributes) {
    if (effect.status_effect_type == SkillStatusEffectType::knockback) continue;  // one sees them fly
    const Category category = SkillStatusEffectTypeExt::ToCategoryType(effect.status_effect_type, team);
    // Either is enough: a look of the character's own, or a common one under the category's name.
    // The report comes when both are lacking.
    if (!looks.HasOwn(character, category) && !looks.all->Find(EnumName(category)))
      report.Wrong("UnitSkillStatusEffectConfig", left->index, "status_effect_type",
                   "nobody sees {}: battle-effects.json has no \"{}\"", EnumName(effect.status_effect_type),
                   EnumName(category));
  }
}

/// Heroes have a cue of their own, captains what their kind of skill asks for.
void CheckActiveSkill(const UnitSkillConfigItem& skill, const std::string& character, TeamType team, const Looks& looks,
                      Report& report) {
  using S = UnitSkillType;
  // The player's side uses one category for every skill type. Among enemies melee and shield have
  // their own, and any other type falls back to the knockback cue, so a new enemy skill type is
  // checked as knockback until it gets a line here.
  const Category category =
      team == TeamType::team ? Category::skill_anticipation
                             : Match<S, Category>(skill.skill_type,
                                                  {{S::unit_active_melee, Category::skill_unit_enemy_active_melee},
                                                   {S::unit_active_shield, Category::skill_unit_enemy_active_shield}},
                                                  Category::skill_unit_enemy_active_knockback);
  // Unlike status effects, an active skill has no common look to fall back on: the character
  // itself needs the entry.
  if (!looks.HasOwn(character, category))
    report.Wrong("UnitSkillConfig", skill.index_name, "skill_type",
                 "it doesn't show itself: unit-effects.json has no {} for \"{}\"", EnumName(category), character);
}

void CheckUnitSkills(const Looks& looks, Report& report) {
  for (const ItemSkillGroupConfigItem& group : GetConfig<ItemSkillGroupConfig>()) {
    const ItemConfigItem* item = GetConfig<ItemConfig>().GetConfig(group.item_ref);
    // Towers are left out here, and a group whose item doesn't exist can't be judged.
    if (!item || item->item_type == ItemType::tower) continue;
    // The side follows from the item alone: one without an enemy row belongs to the player. It
    // selects the categories in both checks below.
    const TeamType team = item->enemy_unit_detail_ref == NONE_STR ? TeamType::team : TeamType::enemy;
    const std::string character = CharacterOf(*item);
    for (const std::string& ref : {group.GetUnitBasicSkill(), group.GetUnitActiveSkill()}) {
      const UnitSkillConfigItem* skill = GetConfig<UnitSkillConfig>().GetConfig(ref);
      // A group may lack one of the two skills, so a reference that leads nowhere is passed over.
      if (!skill) continue;
      CheckStatusEffects(*skill, character, team, looks, report);
      // Both references are tested by the category in the skill's own row, not by the getter they
      // came from.
      if (skill->skill_category_type == UnitSkillCategoryType::active)
        CheckActiveSkill(*skill, character, team, looks, report);
    }
  }
}

void CheckCastleSkills(const Looks& looks, Report& report) {
  for (const BattleSkillLevelConfigItem& skill : GetConfig<BattleSkillLevelConfig>()) {
    if (skill.skill_type == SkillType::food_storage) continue;  // its button shows it
    const TeamType team = skill.content_type == ContentType::battle_skill_enemy ? TeamType::enemy : TeamType::team;
    RowReport wrong(report, "BattleSkillLevelConfig", skill.index_name);
    // There are two ways to fail, with a message for each: the kind names no look for this side,
    // or it names one that the common looks lack. undefined must be asked first, because Has()
    // says no to it as well and would give the wrong message.
    const VFXType look = KindOf(skill.skill_type).LookOf(team);
    if (look == VFXType::undefined)
      wrong("skill_type", "it doesn't show itself: it has no look in game/data/CastleSkillKind.h");
    else if (!looks.Has(look))
      wrong("skill_type", "it doesn't show itself: battle-effects.json has no \"{}\"", EnumName(look));
  }
}

/// What a battle can ask for: a look behind a better one is none.
std::set<std::string> EffectsOfBattles(const Looks& looks) {
  std::set<std::string> used;
  auto use = [&](const std::string& name) {
    // What is collected is the name of the effect behind the look, not the look's own name, since
    // that is what CheckUsers compares with the effect files. Several looks may share one effect.
    if (const auto* look = looks.all->Find(name)) used.insert(look->effect.GetData()->name);
  };
  // Looks are found by the names of enumeration members, so walking both enumerations reaches
  // every look that can be asked for by type or by category.
  for (const EnumMember& type : EnumMembers<VFXType>()) use(std::string(type.name));
  for (const EnumMember& category : EnumMembers<Category>()) use(std::string(category.name));
  // Trails hang on projectiles and have no look of their own, so they are added by hand; a
  // projectile may have none.
  for (const auto& projectile : looks.all->projectiles)
    if (projectile.trail) used.insert(projectile.trail.GetData()->name);
  return used;
}

void CheckUsers(const Looks& looks, Report& report) {
  const std::set<std::string> used = EffectsOfBattles(looks);
  // All screens are joined into one text, which is then searched once or twice for each effect
  // that battles don't use.
  std::string screens;
  for (const char* folder : {"scenes", "templates"})
    for (const std::string& name : Files::ContentNames(folder, ".xml"))
      screens += Files::ReadContent(fmt::format("{}/{}.xml", folder, name));
  // The attribute and both quotes belong to the search, so effect="fire_big" doesn't count as a
  // use of "fire". An effect named in a screen in some other way would be reported.
  for (const std::string& name : Effect::Names())
    if (!used.contains(name) && screens.find(fmt::format("effect=\"{}\"", name)) == screens.npos &&
        screens.find(fmt::format("air=\"{}\"", name)) == screens.npos)
      report.wrong.push_back(fmt::format("content/effects/{}.json: nobody asks for it", name));
}

void CheckAnchors(Report& report) {
  for (const auto& character : Asset<ScriptableSkeletonPart>("unit-anchors")->characters) {
    // Without a skeleton the list of bones stays empty, so each part of that character is reported
    // instead of a load being tried.
    const auto bones = Skeleton::Exists(character.resource_char) ? Skeleton::Load(character.resource_char).Bones()
                                                                 : std::vector<std::string>();
    for (const ScriptablePart& part : character.parts)
      if (!Contains(bones, part.name))
        report.wrong.push_back(fmt::format("content/assets/unit-anchors.json: \"{}\" has no bone \"{}\"",
                                           character.resource_char, part.name));
  }
}

}  // namespace

void CheckEffects(Report& report) {
  CheckAnchors(report);
  // Loaded once and lent to the three checks below; the anchors need none of it.
  const Looks looks;
  CheckUnitSkills(looks, report);
  CheckCastleSkills(looks, report);
  CheckUsers(looks, report);
}
