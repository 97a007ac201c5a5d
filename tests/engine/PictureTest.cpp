#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/draw/Picture.h"

TEST(Picture, KnowsItsSizeWithoutARenderer) {
  Picture panel = Picture::Load("ui/panel");
  EXPECT_EQ(panel.Size(), (Vec2{180, 180}));
  EXPECT_EQ(panel.Slices().left, 56);
  EXPECT_EQ(panel, Picture::Load("ui/panel"));
}

TEST(Picture, AMissingOneIsLoggedOnceAndEmpty) {
  std::vector<std::string> lines;
  LogSink before = SetLogSink([&](LogLevel, const std::string& line) { lines.push_back(line); });
  EXPECT_FALSE(Picture::Exists("ui/pannel"));
  for (int i = 0; i < 2; ++i) {
    EXPECT_FALSE(Picture::Load("ui/pannel"));
    EXPECT_FALSE(Picture::Load("../secret.png"));
    EXPECT_FALSE(Picture::Load("/etc/logo.svg"));
  }
  SetLogSink(before);
  ASSERT_EQ(lines.size(), 3u);
  EXPECT_NE(lines[0].find("ui/pannel"), std::string::npos);
  EXPECT_NE(lines[1].find("is no name of a file"), std::string::npos);
}
