#pragma once

#include <string>

/// Opens every look whose name begins with `prefix` on four screens and in five languages. Prints what is wrong with
/// its texts, and which looks fail. With a folder, all of them can be seen there: a picture for each game, screen and
/// language. Returns how many faults there are.
int showGallery(const std::string& prefix, const std::string& folder);
