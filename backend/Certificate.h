#pragma once
#include <string>
#include <vector>

namespace backend {

/// What a server proves itself with, as PEM.
struct Certificate {
  std::string text, key;
};

/// Signed by itself: it is worth something only to whom it was handed. `addresses` are names or numbers.
Certificate MakeCertificate(const std::vector<std::string>& addresses);
/// This machine's in its network; "127.0.0.1" when it has none.
std::string OwnAddress();

}  // namespace backend
