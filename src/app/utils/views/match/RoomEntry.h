#pragma once

#include "app/GameEntryArgs.h"
#include "app/utils/network/TcpFrame.h"
#include "app/utils/views/common/AlertView.h"

#include <functional>
#include <map>
#include <set>
#include <string>

/// The way into a match, the same for all games: the player takes his seat in the room of `app->gameUser`, which
/// connects to its game server and logs in, and the match scene opens once the server lets him in. Otherwise he stays
/// where he is, and reads why.
///
///     RoomEntry entry{"ludo/views/TolvaneGameScene"};
///     entry.refusal.texts = {{2, "NOT_ENOUGH_COINS"}, {9, "LOGIN_FREE_ROOM"}};
///     entry.enter(args);
///
/// What the server says before the scene stands waits for it. The scene keeps the entry, since a player who has lost
/// the line comes back by it. All texts are keys of the game that runs.
struct RoomEntry {
    /// Of the match.
    std::string scene;

    /// The command that lets him in, or refuses him.
    int answer = TcpFrame::Login;

    // ---- While he waits for others

    /// Whether the match can begin: asked when he is in, and whenever the server tells how the room stands. Without it,
    /// the match begins at once. The room holds the entry, so this may not hold the room: ask `app->gameUser`.
    std::function<bool()> isReady;
    /// Not yet, each time.
    std::function<void()> onWaiting;
    /// The running scene has a view of its own for that: the waiting view would cover it.
    bool isWaitShown = false;
    /// Lets him give up, as long as he waits. Where nobody can be there yet, from the beginning.
    std::function<void()> giveUp;
    bool waitsAtOnce = false;
    /// What else the room hears meanwhile.
    std::set<int> heard;

    // ---- When the server refuses him

    /// Tries something else instead of telling him, so many times in a row. False when the server has the last word.
    std::function<bool(int status)> tryAgain;
    int tries = 3;
    struct Refusal {
        /// What he reads, by status. Nothing for others, unless there is a title.
        std::map<int, std::string> texts;
        std::string title;
        AlertView::Type alert = AlertView::Message;
        /// Where he goes when he has read it, if not where others do.
        std::function<void()> goOn;

        /// `onRead` runs when he has read it. Nothing when there is nothing to tell.
        Node* tell(int status, std::function<void()> onRead) const;
    };
    Refusal refusal;
    std::function<void()> onRefused;
    /// When he comes back to the match. The scene leads him out.
    Refusal refusalBack;

    // ---- When there is no address to go to

    std::string noServer = "SESSION_ERROR";
    AlertView::Type noServerAlert = AlertView::Question;
    /// Where he goes then; else to the hall.
    std::function<void()> goBack;

    void enter(GameEntryArgs args) const;

    /// The waiting view of the running scene.
    static void showWaiting();
    static void hideWaiting();
};
