#pragma once
#include <limits>
#include <optional>
#include <string>

#include "engine/ui/TextInput.h"

// What developers type, as int or float.

/// Nothing when the text is no number, or one outside of the limits.
template <class T>
std::optional<T> NumberFrom(const std::string& text, T least = std::numeric_limits<T>::lowest(),
                            T most = std::numeric_limits<T>::max());
/// The same, with a word about it.
template <class T>
std::optional<T> TypedNumber(const TextInput& field, T least = std::numeric_limits<T>::lowest(),
                             T most = std::numeric_limits<T>::max());
