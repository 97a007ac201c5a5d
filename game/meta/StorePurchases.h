#pragma once
#include <string>
#include <vector>

#include "engine/base/JsonRecord.h"
#include "engine/core/Component.h"
#include "engine/core/Task.h"
#include "game/app/Refusal.h"

/// What is paid in the store behind the backend. It is given when the backend has checked the receipt, and the store
/// forgets it only when the player surely has it: whatever dies on the way, it comes again.
class StorePurchases : public Component {
 public:
  void OnCreate() override;

  /// While he still chooses between two saves, the goods might go with the other one.
  static bool CanReceive();
  /// Takes the money, once, and gives the goods. Says what went wrong.
  Task<Refusal> Buy(std::string productId);
  /// Throws without an answer.
  Task<> Cancel(std::string productId);
  /// Another save has come: it may hold something else.
  void Restore();

 private:
  struct Paid {
    std::string purchase, product, signature;
    JSON_FIELDS(purchase, product, signature)
  };
  struct OpenResponse;

  Task<> Watch();
  Task<> GiveAll();
  Task<> Give(Paid paid);
  Task<> ConfirmAll();
  static void ShowUnseen();
  static void KeepGiven();

  std::vector<std::string> failed_;  // purchases that this game can't give; perhaps the next start can
  bool isGiving_ = false;
  bool isLookDue_ = true;  // something may be paid that hasn't come
};
