#pragma once

#include "engine/scene/Node.h"

#include <string>
#include <vector>

class TextField;

// Texts in the interface language. The first two functions set the language's font and the text of a label, the title
// of a button or the placeholder of a text field. `keyOrText` is a key of the text tables, or with `plain` the text
// itself. On iOS, Arabic labels are aligned to the right, unless `noAlign`.

/// Shows a text from the tables of the current game. In Ludo, a key sets only the font.
void GlobalLanguageHandle(const Ref<Node>& node, const std::string& keyOrText, bool plain = false,
                          bool noAlign = false);
/// Shows a text from the tables of Ludo, which also hold the texts of the whole client. Aligns Arabic labels on the
/// desktop, too.
void GlobalLoadLanguageHandle(const Ref<Node>& node, const std::string& keyOrText, bool plain = false,
                              bool noAlign = false);

/// The font of the interface language; "" for the default font.
std::string GlobalGetFont();
void GlobalEditboxAlignHandle(const Ref<TextField>& field);

/// Mirrors a view that was built from left to right. Call it once, for Arabic. Children named in `recurseNames` are
/// mirrored inside too, those in `excludeNames` stay as they are. A scroll view is turned over, so that its content
/// runs from the right.
void GlobalViewFlipping(const Ref<Node>& node, const std::vector<std::string>& recurseNames = {},
                        const std::vector<std::string>& excludeNames = {});
void GlobalViewFlippingPortion(const Ref<Node>& node, const std::vector<std::string>& names);
