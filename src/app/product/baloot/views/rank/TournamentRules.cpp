#include "app/product/baloot/views/rank/TournamentRules.h"

#include "app/utils/common/Ink.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/views/common/AutoScrollView.h"
#include "engine/nodes/Label.h"

namespace baloot {

void TournamentRules::onEnter()
{
    constexpr float kTextSize = 26, kMargin = 25;
    open("layout/baloot/Layer_Baloot_RanKing.csb", "bg", "btn_exit");
    say("ttf_title", "TOURANMENT", kTitleWidth);
    Node& paper = part("bg_dt");
    auto* text = paper.add<AutoScrollView>(Size{}, kTextSize, kInk);
    paper.fitToScreen([&paper, text] {
        const Size size = paper.size();
        text->setSize({size.width - 2 * kMargin, size.height - 2 * kMargin});
        text->setPosition(size.width / 2, size.height / 2);
    });
    GlobalLanguageHandle(&text->getTTF(), "", true);
    text->setString(LobbyStyle::text("RACE_EXPLAIN01") + "\n\n" + LobbyStyle::text("RACE_EXPLAIN02") + "\n\n" +
                    LobbyStyle::text("RACE_EXPLAIN03"));
}

} // namespace baloot
