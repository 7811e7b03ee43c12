#pragma once

#include "app/GameEntryArgs.h"
#include "app/utils/network/TcpFrame.h"
#include "app/utils/views/common/AlertView.h"

#include <functional>
#include <map>
#include <set>
#include <string>

class BaseUser;

/// The way into a match, for all games. The room of `app->gameUser` connects to its game server and logs in. If the
/// server lets the player in, the match scene opens, at once or when `isReady` allows it. If not, the player usually
/// stays where they are, and reads why.
///
///     RoomEntry entry{"ludo/views/TolvaneGameScene"};
///     entry.refusal.texts = {{2, "NOT_ENOUGH_COINS"}, {9, "LOGIN_FREE_ROOM"}};
///     entry.enter(args);
///
/// Messages that come before the scene is ready wait for it. The scene keeps the entry, which is also the way back for
/// a player who has lost the line. All texts are keys of the current game.
struct RoomEntry {
    std::string scene;

    /// The command with which the server lets the player in, or refuses them.
    int answer = TcpFrame::Login;

    // ---- While the player waits for others

    /// Whether the match scene can open. Called when the player is in, and then whenever the server sends the room's
    /// state. The function must not capture the room, since the room holds the entry: use `app->gameUser`.
    std::function<bool()> isReady;
    /// Called whenever `isReady` returns false after the server has sent the room's state.
    std::function<void()> onWaiting;
    /// Whether the running scene shows the wait in a view of its own, which the waiting view would cover.
    bool isWaitShown = false;
    /// Called when the player ends the search for others, which `PartnerSearch` shows. Without this function, entering
    /// opens no such view.
    std::function<void()> giveUp;
    /// Whether `PartnerSearch` opens at once, and not only when the server has sent the room's state.
    bool waitsAtOnce = false;
    /// The commands that the room also takes in while the player waits.
    std::set<int> heard;

    // ---- When the server refuses the player

    /// Tries something else instead of telling the player of the refusal. Returns false when there is nothing else to
    /// try.
    std::function<bool(int status)> tryAgain;
    /// For how many refusals in a row `tryAgain` is called.
    int tries = 3;
    struct Refusal {
        /// The texts for the player, by the status of the refusal. For any other status there is no notice, unless
        /// there is a title.
        std::map<int, std::string> texts;
        std::string title;
        AlertView::Type alert = AlertView::Message;
        /// Called when the player has read the notice, in place of the `onRead` of tell().
        std::function<void()> goOn;

        /// Shows the notice, and calls `onRead` once the player has read it. Returns null when there is nothing to
        /// show.
        Node* tell(int status, std::function<void()> onRead) const;
    };
    Refusal refusal;
    std::function<void()> onRefused;
    /// What the player reads when the server refuses to let them back into the match.
    Refusal refusalBack;

    // ---- When the web server has named no game server

    std::string noServer = "SESSION_ERROR";
    AlertView::Type noServerAlert = AlertView::Question;
    /// Called when the player has confirmed the notice `noServer`. Without this function, the hall opens.
    std::function<void()> goBack;

    // ---- Entering

    void enter(GameEntryArgs args) const;
    /// Closes the room's line if the session has ended, and sees to it that the player reads so. Returns whether it
    /// has. With the old session, the game server would refuse the player, or throw out their other device.
    static bool stopWithoutSession(BaseUser& room);

    static void showWaiting();
    static void hideWaiting();
};
