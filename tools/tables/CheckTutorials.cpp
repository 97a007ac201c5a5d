// What guides and help pages take for granted.
#include <set>

#include "engine/core/Template.h"
#include "game/data/GeneralConfig.h"
#include "game/data/GuideEnums.h"
#include "game/data/InformationConfig.h"
#include "game/data/ScriptableAssets.h"
#include "game/data/TutorialConfig.h"
#include "game/data/TutorialCustomConfig.h"
#include "game/data/TutorialScriptConfig.h"
#include "tools/tables/Check.h"

namespace {

// GeneralConfig chooses the tutorial by name, so changing that setting moves these demands to
// another row.
void CheckFirstBattle(Report& report) {
  const std::string& name = GetConfig<GeneralConfig>().first_battle_tutorial_index();
  const TutorialConfigItem* tutorial = GetConfig<TutorialConfig>().GetConfig(name);
  if (!tutorial) return;
  const auto* first = tutorial->GetInitStep();
  if (tutorial->tutorial_type != TutorialType::battle_tutorial || !tutorial->ContainCustomData())
    report.Wrong("TutorialConfig", name, "custom_ref", "the first battle must be a battle_tutorial with a set-up");
  // A tutorial may have no first step, so null is tested before the fields are read. The value is
  // compared as text: only "1" passes, not "01".
  if (!first || first->open_content_type != TutorialOpenContentType::first_battle ||
      first->script_open_type != TutorialScriptOpenType::force_enter_stage || first->script_open_value != "1")
    report.Wrong("TutorialConfig", name, "script_open_type",
                 "its first step must be force_enter_stage 1 in first_battle");
}

// The steps of a tutorial must count up from 0 in the order of the table.
void CheckSteps(const TutorialConfigItem& tutorial, Report& report) {
  int32_t next = 0;
  RowReport wrong(report, "TutorialConfig", tutorial.index);
  for (const auto& step : tutorial.attributes) {
    // CompleteValue is called just to see whether it fails; the result is dropped.
    wrong.IfFails("script_open_value", [&] { step.CompleteValue(); });
    // The expected number goes up whether or not it matched, so the message takes one off again.
    // With steps 0, 1, 3 and 4 both 3 and 4 are reported, as missing 2 and 3.
    if (step.step != next++) report.Wrong("TutorialConfig", tutorial.index, "step", "step {} is missing", next - 1);
    if (step.output_type != tutorial.attributes[0].output_type)
      report.Wrong("TutorialConfig", tutorial.index, "output_type", "with several flags nobody finds it");
  }
}

void CheckScripts(Report& report) {
  // Gathers the targets of all scripts for the question after the loops, which one line anywhere
  // can answer.
  std::set<TutorialTargetNameType> targets;
  // Loaded once before the loops and shared by all the lines.
  const Asset<ScriptableAssetTexture> pictures("tutorial-icons");
  for (const TutorialScriptConfigItem& script : GetConfig<TutorialScriptConfig>()) {
    int32_t next = 0;
    for (const auto& line : script.attributes) {
      if (line.step != next++)
        report.Wrong("TutorialScriptConfig", script.index_group, "step", "step {} is missing", next - 1);
      // Only a line about the whole screen may do without an action; one that points at a widget
      // needs it.
      if (line.script_action_type == ScriptActionType::none &&
          line.target_ui_name_type != TutorialTargetNameType::all_screen)
        report.Wrong("TutorialScriptConfig", fmt::format("{} {}", script.index_group, line.step), "script_action_type",
                     "without one nothing leads on from here");
      targets.insert(line.target_ui_name_type);
      // Only static characters take their picture from these icons, so the others aren't looked
      // up.
      for (const auto* character : line.GetCharactersValid())
        if (character->IsStaticCharacter())
          RowReport(report, "TutorialScriptConfig", script.index_group).IfFails("script_fix_resource", [&] {
            // The picture itself isn't used: asking for it shows whether the icon is there.
            pictures->GetSpriteUse(character->script_fix_resource);
          });
      if (line.category_script_type == TutorialCategoryScriptType::message_box && line.GetCharactersValid().empty())
        report.Wrong("TutorialScriptConfig", fmt::format("{} {}", script.index_group, line.step), "characterScripts",
                     "a message box needs a speaker or a finger");
    }
  }
  if (!targets.contains(TutorialTargetNameType::enemy_boss_position))
    report.wrong.push_back("TutorialScriptConfig: no line shows where the boss stands (enemy_boss_position)");
}

/// What the widgets of a template, or of a scene, are called by the tutorial.
void CollectTargets(const Element& from, std::set<std::string>& found) {
  // One widget can answer to several names, which stand as words in its types attribute. Without
  // the attribute it adds nothing.
  if (from.tag == "TutorialItemPresenter" || from.tag == "TutorialBossSpotlight")
    if (const std::string* types = from.Attribute("types"))
      for (std::string& type : Words(*types)) found.insert(std::move(type));
  // The search goes on below each element, even one that has just matched, since a target can lie
  // at any depth.
  for (const auto& child : from.children) CollectTargets(*child, found);
}

/// A line about a widget that no screen has leaves the player without an explanation.
void CheckTargets(Report& report) {
  // The whole screen is no widget, so its name is put in by hand, or each line about it would be
  // reported.
  std::set<std::string> found = {EnumName(TutorialTargetNameType::all_screen)};
  // Templates and scenes must both be read before the first line is judged, because a widget in
  // either will do.
  for (const std::string& name : TemplateNames()) CollectTargets(*LoadTemplate(name), found);
  for (const std::string& name : SceneNames()) CollectTargets(*LoadSceneFile(name), found);
  for (const TutorialScriptConfigItem& script : GetConfig<TutorialScriptConfig>())
    for (const auto& line : script.attributes)
      if (std::string target = EnumName(line.target_ui_name_type); !found.contains(target))
        report.Wrong("TutorialScriptConfig", fmt::format("{} {}", script.index_group, line.step), "target_ui_name_type",
                     "no template has a widget that is called {}", target);
}

void CheckSetUps(Report& report) {
  for (const TutorialCustomConfigItem& setUp : GetConfig<TutorialCustomConfig>()) {
    RowReport wrong(report, "TutorialCustomConfig", setUp.index_id);
    // Called only to see whether the location can be read as a number.
    wrong.IfFails("location", [&] { setUp.location_integer(); });
    if (setUp.decks[0].deck_unit_id == NONE_STR)
      wrong("decks[0].deck_unit_id", "the first place is the one that counts");
  }
}

// Starts from the topics of the enum and not from the rows, so a topic that was added without a
// page is found.
void CheckHelp(Report& report) {
  for (const EnumMember& topic : EnumMembers<InformationIndexType>()) {
    const auto* help = GetConfig<InformationConfig>().GetConfig(static_cast<InformationIndexType>(topic.value));
    if (!help || help->attributes().empty()) {
      report.wrong.push_back(fmt::format("InformationConfig has no page on {}", topic.name));
      // Without a row, or without pages in it, there is no range to walk below.
      continue;
    }
    // If the pages run from 1 to 3 and 2 has no entries, 2 is reported.
    for (int32_t page = help->pageMin(); page <= help->pageMax(); ++page)
      if (help->GetAttributes(page).empty())
        report.Wrong("InformationConfig", std::string(topic.name), "page_num", "page {} is missing", page);
  }
}

}  // namespace

// The checks only add to the report, and each reads the tables for itself. CheckScripts looks at
// the lines alone, CheckTargets at whether the screens have what they point to.
void CheckTutorials(Report& report) {
  CheckFirstBattle(report);
  for (const TutorialConfigItem& tutorial : GetConfig<TutorialConfig>()) CheckSteps(tutorial, report);
  if (!GetConfig<TutorialConfig>().GetConfig("stage_1_1_tutorial_01"))
    report.wrong.push_back("TutorialConfig has no \"stage_1_1_tutorial_01\"");
  CheckScripts(report);
  CheckTargets(report);
  CheckSetUps(report);
  CheckHelp(report);
}
