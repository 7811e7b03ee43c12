#pragma once

#include <functional>
#include <string>

class ListView;
class Sprite;

/// How a game speaks of the player's mail.
struct MailStyle {
    std::string title = "MAIL", none = "YOU_HAVE_GOT_ANY_MAIL";
    /// `letter` stands above a letter that holds something; without it, that is the letter's own title.
    std::string letter = "RECEIVE_SUCCESS", claim = "GOT_IT", claimed = "RECEIVE_SUCCESS";
    std::string deleteAll = "DELETE_MAIL", remove = "DELETE";
    /// For a single letter that holds nothing more: the button, and what is said then. Elsewhere it stays.
    std::string removeOne, removedOne;
    /// Other things than coins and diamonds, by their numbers. Elsewhere none come by mail.
    std::function<void(Sprite& sign, const std::string& thing, float room)> showThing;

    /// Something else that the box keeps, under a tab of its own.
    struct Other {
        std::string mailCaption, caption;
        /// Fills the list, at once or later.
        std::function<void(ListView& list)> show;
    } other;
};
