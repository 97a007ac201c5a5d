/*
 * Moves the collection book through a stream, in a fixed order of lists that saved files depend
 * on.
 */
#include "game/state/CollectionModel.h"

void CollectionModel::ReadOrWrite(IFileStream& stream, int version) {
  RequireVersion(version, ModelVersion(), "model CollectionModel has invalid version={0}");
  stream.ReadOrWriteRxListInt(storyModeClaimed, "storyModeClaimed");
  stream.ReadOrWriteRxListInt(unitCardClaimed, "unitCardClaimed");
  stream.ReadOrWriteRxListEnum(currencyClaimed, "currencyClaimed");
  stream.ReadOrWriteRxListInt(treasureBuffClaimed, "treasureBuffClaimed");
  // A record of version 1 ends here, without the monster lists.
  if (version < 2) return;
  stream.ReadOrWriteRxListInt(monsterClaimed, "monsterClaimed");
  stream.ReadOrWriteListInt(monsterFound, "monsterFound");
}
