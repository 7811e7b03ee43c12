#pragma once

#include "app/utils/config/GiftItem.h"
#include "app/utils/config/RowId.h"
#include "app/utils/config/ShopPack.h"

/// A size of the pen or of the eraser.
struct PenConfig {
    int id = rowKey();
    /// Radius of the stroke in points; 0 for the eraser's entry that clears the canvas.
    int value = field("value");
    int interval = field("interval");
    std::string icon = field("icon").picture("*.png");
};

struct PenColorConfig {
    int id = rowKey();
    /// Six hexadecimal digits, RRGGBB.
    std::string value = field("value");
    std::string icon = field("icon").picture("*.png");
    /// The picture on the tool bar while the pen has this colour.
    std::string sign_icon = field("sign_icon").picture("*.png");
};

/// A background of the canvas.
struct PaletteColorConfig {
    int id = rowKey();
    /// Six hexadecimal digits, RRGGBB.
    std::string value = field("value");
    std::string icon = field("icon").picture("*.png");
    /// The picture that lies under the drawing.
    std::string palette_icon = field("palette_icon").picture("*.png");
};

struct GuessShopPack : ShopPack {
    std::string guess_icon = field("guess_icon").picture("*.png");
};

/// Texts and content tables of the draw-and-guess game. A picture names its pens, colours, erasers and backgrounds by
/// their ids, so all players need the same four tables. Functions that look for one row return null when there
/// is none.
class GuessConfigHelp {
public:
    /// The text in the current language; "" when there is none.
    static const std::string& getTip(const std::string& key);
    static const std::string& getTip(const std::string& key, const std::string& language);
    static void clearConfig();

    static const std::vector<PenConfig>& getPenConfig();
    static const PenConfig* getPenConfigById(const RowId& id);
    static const std::vector<PenColorConfig>& getPenColorConfig();
    static const PenColorConfig* getPenColorConfigById(const RowId& id);
    static const std::vector<PenConfig>& getEraserConfig();
    static const PenConfig* getEraserConfigById(const RowId& id);
    /// The backgrounds. `withDefault`: also number 0, with which every canvas begins and which nobody can pick.
    static std::vector<const PaletteColorConfig*> getPaletteColorConfig(bool withDefault = true);
    static const PaletteColorConfig* getPaletteColorConfigById(const RowId& id);

    static const std::vector<GuessShopPack>& getShopGoldList();
    static const std::vector<GuessShopPack>& getShopDiamondList();

    /// The gifts, except for the egg. The first one is the flower.
    static const std::vector<GiftItem>& getGiftConfig();
    static const GiftItem* getGiftById(int id);
};
