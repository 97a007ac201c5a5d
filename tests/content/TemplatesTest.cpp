#include "engine/core/Template.h"
#include "engine/test/TestWorld.h"

namespace {

std::string FileName(const testing::TestParamInfo<std::string>& info) {
  std::string name = info.param;
  for (char& each : name)
    if (!std::isalnum(static_cast<unsigned char>(each))) each = '_';
  return name;
}

class EveryTemplate : public testing::TestWithParam<std::string> {};
class EveryScene : public testing::TestWithParam<std::string> {};

}  // namespace

// A misspelt field, attribute, class or picture in the content is a red test here and not an empty screen.
TEST_P(EveryTemplate, FindsAllItsFields) {
  TestWorld world;
  EXPECT_NO_THROW(CheckTemplate(LoadTemplate(GetParam())));
}

TEST_P(EveryScene, FindsAllItsFields) {
  TestWorld world;
  EXPECT_NO_THROW(CheckTemplate(LoadSceneFile(GetParam())));
}

INSTANTIATE_TEST_SUITE_P(Content, EveryTemplate, testing::ValuesIn(TemplateNames()), FileName);
INSTANTIATE_TEST_SUITE_P(Content, EveryScene, testing::ValuesIn(SceneNames()), FileName);
