#pragma once

#include <functional>
#include <string>
#include <vector>

class Viewer;

struct GalleryChoice {
    std::function<std::vector<std::string>(Viewer&)> findFaults;
    std::string prefix; // only looks whose names begin with this are opened
    std::vector<std::string> languages{"en", "ar", "cn", "in", "tw"};
    std::vector<std::string> screens{"1080x2400", "540x1280", "720x1280", "768x1024"};
};

/// Opens the looks on each screen and in each language. Prints what is wrong with them, and which looks fail. Given a
/// folder, it also writes pictures there. Returns how many faults there are.
int showGallery(const GalleryChoice& choice, const std::string& folder);
