#pragma once

#include <string>

/// The texts of the update, which shows before the game's own texts can be loaded.
struct UpdateTexts {
    std::string UPDATE_EXIT = "Tap again to exit";
    std::string UPDATE_GAME_INIT = "Game initializing";
    std::string UPDATE_INIT = "Initializing...";
    std::string UPDATE_INIT_FAILE = " Initialization failed";
    std::string UPDATE_INIT_FINISH = "Initialization completed";
    std::string UPDATE_SERVER_ERROR = "Server data error.";
    std::string UPDATE_NOT_SAVED = "The update can't be saved. Is the storage full?";

    /// The texts in a language. Those that it lacks are in English.
    static UpdateTexts in(const std::string& language);
};
