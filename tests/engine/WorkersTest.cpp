#include <gtest/gtest.h>

#include <atomic>

#include "engine/base/Log.h"
#include "engine/draw/Workers.h"

TEST(Workers, WhatOneThrowsComesOutAfterAllHaveEnded) {
  Workers workers;
  std::atomic<size_t> ended = 0;
  auto share = [&](size_t faulty) {
    workers.Share(100, [&](size_t i) {
      if (i % 10 == faulty) throw Error("there is no paint");
      ++ended;
    });
  };
  EXPECT_THROW(share(5), Error);
  EXPECT_EQ(ended, 90u);
  share(10);  // nothing is left of it
  EXPECT_EQ(ended, 190u);
}
