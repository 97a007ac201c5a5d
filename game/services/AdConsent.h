#pragma once

/// Whether anybody is told which adverts a player takes. Where the law of his country wants it, he is asked first; the
/// answer counts on this computer.
namespace AdConsent {

/// False where nobody listens, too.
bool IsNeeded();
bool IsAsked();
bool IsGiven();
void Set(bool isGiven);

}  // namespace AdConsent
