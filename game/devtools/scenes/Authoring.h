#pragma once
#include <functional>

#include "engine/core/Action.h"
#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "engine/skeleton/SkeletonView.h"
#include "engine/ui/TextInput.h"

// What all tools do that set what designers set.

/// The field shows the value, and each number that somebody types changes it.
void BindNumber(TextInput& field, Rx<float>& value);

/// The last of a character's own looks; behind it come tints.
std::string LastSkin(const Skeleton& skeleton);

/// For what can't be taken back.
Task<> AskFirst(std::string question, Action<> doIt);

/// Writes into the assets, and says whether that worked: the game may lie where nobody can write.
bool SaveAloud(const std::function<void()>& save);
