/*
 * Keeps purchases and monthly subscriptions in the database and answers the game's store requests
 * from there. A purchase is entered open by Buy, listed with a signature by Open, confirmed by
 * Check and closed by Done; Check refuses it from then on, so the game has to check before it
 * closes. Nothing runs on a timer: months that fell due are entered when the account next calls
 * Open. The signing key lives in the database too, so receipts outlast a restart.
 */
#include "backend/Store.h"

#include <algorithm>

#include "engine/base/Crypto.h"

namespace backend {

namespace {

// Thirty days, not a calendar month: twelve renewals cover 360 days.
constexpr int64_t month = 30 * day;

/// The same for all copies of this backend.
std::string Key(Database& db) {
  // A fresh key is made at each start but stored only if there is none. Reading it back, instead
  // of returning `made`, gives two copies that start at once the same key.
  const std::string made = Crypto::ToHex(Crypto::Random(32));
  db.Run("insert into setting values('store.key', $1) on conflict do nothing", {made});
  return db.Run("select value from setting where name='store.key'").Text(0, 0);
}

}  // namespace

Store::Store(Database& db, const std::string& catalogue)
    : Department(db), products_(ReadCatalogue(catalogue)), key_(Key(db)) {
  AddForAll("store/products", [this](const Call& call) { return Products(call); });
  Add("store/buy", [this](const Call& call) { return Buy(call); });
  Add("store/open", [this](const Call& call) { return Open(call); });
  Add("store/done", [this](const Call& call) { return Done(call); });
  Add("store/cancel", [this](const Call& call) { return Cancel(call); });
  Add("store/check", [this](const Call& call) { return Check(call); });
}

// The line breaks keep neighbouring fields apart: account 1 with purchase 23 signs another text
// than account 12 with purchase 3. Open and Check both come through this method, so their texts
// can't drift apart.
std::string Store::Sign(int64_t account, const std::string& purchase, const std::string& product) const {
  return Crypto::ToHex(Crypto::Hmac(std::to_string(account) + "\n" + purchase + "\n" + product, key_));
}

/// In won for Korea, in dollars for the rest of the world.
Json Store::Products(const Call& call) {
  const bool isKorea = call.form.Text("country") == "KR";
  Json list = Json::array();
  for (const CatalogueProduct& product : products_)
    list.push_back({{"id", product.id},
                    {"price", isKorea ? product.won : product.dollars},
                    {"currency", isKorea ? "KRW" : "USD"}});
  return {{"result_code", Code::success}, {"products", list}};
}

/// The game names the purchase: when the answer is lost, it asks again without paying twice.
Json Store::Buy(const Call& call) {
  const std::string &purchase = call.form.Name("purchase"), &id = call.form.Text("product");
  const auto product = std::ranges::find(products_, id, &CatalogueProduct::id);
  if (product == products_.end()) return Reply(Code::invalidForm);
  // Taken after the product is found, so an unknown product uses up nothing. A repeated request
  // does count again.
  if (!purchases_.Take(std::to_string(call.account), 1, call.now)) return Reply(Code::tooMuch);
  db_.Transact([&](Connection& connection) {
    const auto paid = connection.Run("insert into purchase values($1, $2, $3, $4, 0) on conflict do nothing",
                                     {call.account, purchase, id, call.now});
    // A repeated purchase changes no row. Without this test, asking again would push the next
    // payment a month from the repeat. Both inserts share a transaction, so no monthly purchase is
    // left without its subscription.
    if (paid.changed > 0 && product->isMonthly)
      connection.Run(
          "insert into subscription values($1, $2, $3) on conflict(account, product)"
          " do update set next=excluded.next",
          {call.account, id, call.now + month});
  });
  return Reply(Code::success);
}

/// Whoever was away for long has paid for each month of it.
void Store::Renew(const Call& call) {
  db_.Transact([&](Connection& connection) {
    const auto due = connection.Run("select product, next from subscription where account=$1 and next<=$2",
                                    {call.account, call.now});
    for (size_t i = 0; i < due.rows.size(); ++i) {
      const std::string& product = due.Text(i, 0);
      int64_t next = due.Int(i, 1);
      // Due 65 days ago, it enters purchases for 65, 35 and 5 days ago and stops at 25 days ahead.
      // The due time is part of the purchase's name, so a second Open at the same moment meets the
      // conflict and adds nothing.
      for (; next <= call.now; next += month)
        connection.Run("insert into purchase values($1, $2, $3, $4, 0) on conflict do nothing",
                       {call.account, product + "_" + std::to_string(next), product, next});
      connection.Run("update subscription set next=$3 where account=$1 and product=$2", {call.account, product, next});
    }
  });
}

Json Store::Open(const Call& call) {
  // Comes first, so that months which have just fallen due are in the list below.
  Renew(call);
  Json purchases = Json::array(), subscriptions = Json::array();
  // Oldest first and 100 at most: later ones move up as Done closes those before them.
  const auto open = db_.Run("select id, product from purchase where account=$1 and done=0 order by made, id limit 100",
                            {call.account});
  for (const auto& row : open.rows)
    purchases.push_back({{"purchase", row[0]}, {"product", row[1]}, {"signature", Sign(call.account, row[0], row[1])}});
  for (const auto& row : db_.Run("select product from subscription where account=$1", {call.account}).rows)
    subscriptions.push_back(row[0]);
  return {{"result_code", Code::success}, {"purchases", purchases}, {"subscriptions", subscriptions}};
}

Json Store::Done(const Call& call) {
  db_.Run("update purchase set done=1 where account=$1 and id=$2", {call.account, call.form.Text("purchase")});
  return Reply(Code::success);
}

/// What was paid for already stays with the player.
Json Store::Cancel(const Call& call) {
  db_.Run("delete from subscription where account=$1 and product=$2", {call.account, call.form.Text("product")});
  return Reply(Code::success);
}

/// Not the store's part but the game's: the receipt is the store's, this account's, and wasn't used up.
Json Store::Check(const Call& call) {
  const std::string &purchase = call.form.Text("purchase"), &product = call.form.Text("product");
  // The signature covers account, purchase and product, so a receipt with another product fails
  // without a look at the database. The query then only has to tell whether the purchase is still
  // open.
  const bool isGenuine = Crypto::IsSame(call.form.Text("signature"), Sign(call.account, purchase, product));
  const bool isOpen =
      isGenuine && db_.Run("select id from purchase where account=$1 and id=$2 and done=0", {call.account, purchase});
  return Reply(isOpen ? Code::success : Code::invalidKey);
}

}  // namespace backend
