#pragma once

/// The answer of every button whose screen isn't built yet.
void NotHereYet();
