#pragma once
#include <optional>

#include "engine/ui/TextInput.h"

/// What a developer typed into the field, for int and float. Text that is no number, or one outside of the limits,
/// gives nothing and a word about it.
template <class T>
std::optional<T> TypedNumber(const TextInput& field, T least, T most);
