#include "game/services/ServerAPIController.h"

/// Stands for the backend while there is none: nobody can sign in.
class NoServer : public ServerAPIController {
 public:
  Task<ServerAPIResponseStatus> UploadPlayerData(OrderedMap<std::string, std::string>) override { Refuse(); }
  Task<ServerAPIResponseStatus> SaveCurrency(OrderedMap<std::string, int64_t>) override { Refuse(); }
};
COMPONENT(NoServer);
