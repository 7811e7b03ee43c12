#pragma once

#include <functional>
#include <string>

class ListView;
class Sprite;

/// How a game shows the player's mail.
struct MailStyle {
    std::string title = "MAIL", none = "YOU_HAVE_GOT_ANY_MAIL";
    /// `letter` is the title over a letter with a reward. If it is empty, the letter's own title shows.
    std::string letter = "RECEIVE_SUCCESS", claimed = "RECEIVE_SUCCESS";
    std::string deleteAll = "DELETE_MAIL", remove = "DELETE";
    /// The caption of the button that deletes a single letter when there is nothing to claim, and the message after the
    /// deletion. Empty in games where the player can only delete all letters at once.
    std::string removeOne, removedOne;
    /// Shows a prize that is neither gold nor diamonds. `thing` is its number. Null in games where no other prizes come
    /// by mail.
    std::function<void(Sprite& sign, const std::string& thing, float room)> showThing;

    /// A second list in the mail box, under a tab of its own, such as the records of challenges.
    struct Other {
        std::string mailCaption, caption;
        std::function<void(ListView& list)> show;
        /// Finds out whether the list has something that the player has not seen, and calls back if so.
        std::function<void(std::function<void()> found)> findNew;
    } other;
};
