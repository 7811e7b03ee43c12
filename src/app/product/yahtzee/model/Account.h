#pragma once

#include "app/product/yahtzee/model/PveProgress.h"
#include "app/utils/models/GameAccount.h"

#include <optional>

namespace yahtzee {

/// The player's account in the dice game: `app->userData->of<yahtzee::Account>()`.
struct Account : GameAccountOf<Account> {
    static std::vector<Field> fields();

    // ---- Matches

    int played = 0, won = 0;
    int friends = 0, placeAmongFriends = 0;

    // ---- What the player owns

    int petId = 0;
    std::vector<int> pets;
    bool hasPet(int pet) const;
    int skinId = 0;
    std::vector<int> skins;

    /// A kind of scratch card, and how many of them the player has.
    struct Item {
        int itemId = 0;
        int itemNum = 0;

        static Item read(const json& row);
        json write() const;
    };
    std::vector<Item> items;
    int countOf(int itemId) const;
    void spend(int itemId, int count = 1);

    /// Whether the backpack has something at which the player has not looked.
    bool hasNewItem = false;
    void setNewItem(bool isNew);

    // ---- The campaign

    /// The ids of the realms that are open, ascending. The tutorial's own realm, 0, is among them while the tutorial
    /// runs.
    std::vector<int> openRealms() const;
    std::vector<int> realms;
    MyPveInfo progress;
    void setProgress(const json& rows);
    /// The season as the web server describes it: `endTime`, and `achievement`, with points as keys and prizes as
    /// values.
    json season;
    int seasonScore = 0;
    /// The prizes that the player has taken in this season, each named by the points at which it is reached.
    std::vector<int> takenPrizes;

    // ---- What the player has chosen last

    /// The stage that the player has just played, at which the hall opens the campaign again.
    std::optional<int> lastStage;
    int lastHall = 0;
    int lastAnte = 0; // the number of the stake that was last chosen for a ranked match

    // ---- Events

    // Raised when the matches that the player has won, their pets, their scratch cards or `hasNewItem` may have changed
    static constexpr const char* NEW_WINS = "event_new_wins";
    static constexpr const char* NEW_PETS = "event_yahtzee_set_petlist";
    static constexpr const char* NEW_CARDS = "event_new_card";
    static constexpr const char* NEW_ITEM = "event_new_item";
};

} // namespace yahtzee
