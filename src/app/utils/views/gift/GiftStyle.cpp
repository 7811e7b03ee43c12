#include "app/utils/views/gift/GiftStyle.h"

#include "app/GameIds.h"
#include "app/Platform.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/spy/config/SpyConfigHelp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"

namespace {

GiftStyle ludo()
{
    GiftStyle style{"layout/ludo/Layer_Ludo_Send_Gift.csb", "layout/ludo/Layer_Ludo_Gift_Nums.csb",
                    "layout/ludo/Node_Ludo_Send_Gift_Tip_View.csb", LudoConfigHelp::getCartoonConfig, "com_gift_"};
    style.text = LudoConfigHelp::getTip;
    style.give = "GIVE";
    style.quantity = "QUANTITY";
    style.otherNumber = "GIFT_NUMS";
    style.typeNumber = "ENTER_THE_QUANTITY";
    return style;
}

GiftStyle baloot()
{
    GiftStyle style{"layout/baloot/Layer_Baloot_SendGiftNew.csb", "layout/baloot/Layer_Baloot_Gift_Nums.csb",
                    "layout/common/Node_Com_Send_Gift_Tip.csb", BalootConfigHelp::getCartoonConfig, "com_gift_"};
    style.text = BalootConfigHelp::getTip;
    style.give = "GIVE";
    style.quantity = "QUANTITY";
    style.otherNumber = "BALOOT_GIFT_NUMS";
    style.typeNumber = "ENTER_THE_QUANTITY";
    return style;
}

GiftStyle yahtzee()
{
    GiftStyle style{"layout/yahtzee/Layer_Yahtzee_Send_Gift.csb", "layout/yahtzee/Layer_Yahtzee_Gift_Nums.csb",
                    "layout/ludo/Node_Ludo_Send_Gift_Tip_View.csb", YahtzeeConfigHelp::getGiftConfig};
    style.cell = {120, 200};
    style.pitch = 126;
    style.text = YahtzeeConfigHelp::getTip;
    style.give = "SEND";
    style.quantity = "YA_QUANTITY";
    style.otherNumber = "YA_OTHER_NUM";
    style.typeNumber = "YA_INPUT_TEXT";
    style.cancel = "YA_PVP_CANCEL";
    return style;
}

GiftStyle guess()
{
    GiftStyle style{"", "", "layout/common/Node_Com_Send_Gift_Tip.csb", GuessConfigHelp::getGiftConfig};
    style.text = GuessConfigHelp::getTip;
    style.give = "GUESS_SONG";
    return style;
}

/// What the spy game has no words for, the whole client has.
const std::string& spyText(const std::string& key)
{
    const std::string& own = SpyConfigHelp::getTip(key);
    return own.empty() ? LudoConfigHelp::getTip(key) : own;
}

GiftStyle spy()
{
    GiftStyle style{"", "layout/spy/Layer_Spy_Gift_Input.csb", "layout/spy/Node_Spy_Gift_Tip.csb",
                    SpyConfigHelp::getGiftConfig};
    style.text = spyText;
    style.give = "SPY_GIVE";
    style.otherNumber = "GIFT_NUMS";
    style.typeNumber = "SPY_INPUT_NUMS";
    return style;
}

} // namespace

const GiftStyle& GiftStyle::current()
{
    static const GiftStyle styles[] = {ludo(), baloot(), yahtzee(), guess(), spy()};
    switch (Platform::gameId) {
    case GAME_BALOOT_ID: return styles[1];
    case GAME_YAHTZEE_ID: return styles[2];
    case GAME_GUESS_ID: return styles[3];
    case GAME_SPY_ID: return styles[4];
    default: return styles[0];
    }
}

/// Games that share the picker also share the word.
const std::string& GiftStyle::noticeText() const
{
    return picker.empty() ? text(give) : BalootConfigHelp::getTip("GIVE");
}

const GiftItem* GiftStyle::find(int id) const
{
    for (const GiftItem& gift : gifts())
        if (gift.id == id)
            return &gift;
    return nullptr;
}
