#pragma once

namespace ludo {

/// What a match shows from its first moment. The room's entry begins to read it, so that the scene opens at once.
inline constexpr const char* kMatchSheets[] = {"ludo_game", "ludo_common", "ludo_game_head"};

} // namespace ludo
