#pragma once

/// A backend as the walker meets it, from here on. Its boards are full, and when he first signs in, his account is
/// about to be deleted.
void OpenCloud();
