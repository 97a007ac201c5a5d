#pragma once

/// Makes the managers of the application and of the game, one for each template below content/templates/managers, and
/// opens the entry scene.
void StartGame();
