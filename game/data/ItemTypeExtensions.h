#pragma once
#include <string>

#include "engine/base/Geometry.h"
#include "game/data/Enums.h"

enum class ResourceCategoryType : int32_t;

namespace CurrencyTypeExtension {
/// The item reference; empty for what is no currency.
const std::string& ToItemIndex(CurrencyType type);
CurrencyType ToCurrencyType(const std::string& index);
ResourceCategoryType ToMoneyResource(CurrencyType type, bool isPaid);
/// Of whatever rank: units are promoted with them.
constexpr bool IsStarPiece(CurrencyType type) {
  return type >= CurrencyType::star_piece_common && type <= CurrencyType::star_piece_superlegend;
}
}  // namespace CurrencyTypeExtension

namespace ItemTypeExtension {
ResourceCategoryType ToResourceCategory(ItemType type);
}

namespace RankTypeExtensions {
/// Whether units have this rank: common to superlegend.
constexpr bool IsUnitRank(RankType type) { return type >= RankType::common && type <= RankType::superlegend; }
std::string ToHexColor(RankType type);
Color ToColorRank(RankType type);
/// The pieces that serve for every unit of the rank; empty for other ranks.
std::string ToSharedUnitPieceItemIndex(RankType type);
}  // namespace RankTypeExtensions
