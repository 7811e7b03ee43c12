#include "app/product/baloot/views/hall/CodePad.h"

#include "app/Call.h"
#include "app/Platform.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/network/HttpRpcCode.h"
#include "engine/nodes/Label.h"
#include "packages/mvc/AppBase.h"

namespace baloot {

namespace {

constexpr size_t kDigits = 6;
constexpr Color kTyped{255, 255, 0}, kErased{255, 0, 0};

} // namespace

void CodePad::onEnter()
{
    panel_ = add(Layout::loadPopup("layout/baloot/Layer_Baloot_Create_Join.csb"))->find("bg");
    const auto& tip = BalootConfigHelp::getTip;
    showText(*panel_, "ttf_title", tip("JOIN_THE_ROOM"), 360);
    showText(*panel_, "roomnumber_ttf", tip("ROOM_NUMBER"));
    showText(*panel_->find("num_reset_bg"), "ttf", tip("RESET"), 140);
    for (int digit = 0; digit <= 9; ++digit)
        addClickEventListener(panel_->find("num_0" + std::to_string(digit) + "_bg"), [this, digit] { type(digit); });
    addClickEventListener(panel_->find("num_close_10"), [this] { eraseLast(); });
    addClickEventListener(panel_->find("num_reset_bg"), [this] { reset(); });
    addClickEventListener(panel_->find("btn_close"), [this] { remove(); });
    GlobalPopViewAction(panel_);
}

Label& CodePad::slot(size_t place) const
{
    return *panel_->find<Label>("number0" + std::to_string(place + 1));
}

void CodePad::type(int digit)
{
    if (code_.size() == kDigits)
        return;
    Label& typed = slot(code_.size());
    typed.stopActions();
    typed.setText(std::to_string(digit));
    typed.setColor(kTyped);
    code_ += typed.text();
    if (code_.size() == kDigits)
        join();
}

void CodePad::eraseLast()
{
    constexpr float kFlash = 0.1f;
    if (code_.empty())
        return;
    code_.pop_back();
    Label& erased = slot(code_.size());
    erased.setText("0");
    erased.setColor(kErased);
    erased.run(sequence(wait(kFlash), call([&erased] { erased.setColor(Color::white()); })));
}

void CodePad::reset()
{
    while (!code_.empty())
        eraseLast();
}

/// Joins the table with this code. Closes the pad if the player has too little gold. After any other refusal the code
/// stays, and they can correct it.
void CodePad::join()
{
    Call::endBattle();
    HttpRpcCode::rpcJoinPrivateRoom(toInteger(code_), whileAlive(this, [this] {
                                        if (ViewBase* scene = AppBase::getRunningScene())
                                            scene->onNotEnoughCoinsHandle();
                                        remove();
                                    }));
}

} // namespace baloot
