#include "app/product/baloot/views/popup/ProjectQuestion.h"

#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/model/BalootType.h"
#include "app/product/baloot/views/table/ProjectCards.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"

#include <algorithm>

namespace baloot {

namespace {

constexpr float kRow = 112, kBottom = 30;

} // namespace

ProjectQuestion::ProjectQuestion(const Projects& offered, bool isSun, Callback onTimeUp)
    : PopUpBaseMask(kDark), offered(offered), projects_(offered), isSun_(isSun), onTimeUp_(std::move(onTimeUp))
{
    for (Cards& cards : projects_)
        sortInRow(cards);
    std::stable_sort(projects_.begin(), projects_.end(),
                     [=](const Cards& a, const Cards& b) { return isStronger(b, a, isSun_); });
}

void ProjectQuestion::onEnter()
{
    panel_ = add(Layout::loadPopup("layout/baloot/Layer_Baloot_GroupPoint.csb"))->find("bg");
    Node* title = panel_->find("title");
    showText(*title, "ttf", BalootConfigHelp::getTip("GROUP_POINT"), 380);
    panel_->setSize({panel_->size().width, title->size().height + kRow * float(projects_.size()) + kBottom});
    const Projects best = bestOf(projects_, isSun_);
    float y = kBottom;
    for (const Cards& cards : projects_) {
        addRow(*panel_, cards, y, std::find(best.begin(), best.end(), cards) != best.end());
        y += kRow;
    }
    panel_->find<Label>("timettf")->setText(secondsLeft(left_));
    GameEvent::addEventListener(GameEvent::UPDATE_SERVERTIME, *this, [this](const Event&) { onSecond(); });
}

void ProjectQuestion::addRow(Node& panel, const Cards& cards, float y, bool isTicked)
{
    constexpr float kCard = 45;
    Node* box = panel.add(Layout::loadNode("layout/baloot/Project.csb"));
    box->setPosition(panel.size().width / 2, y + kRow / 2);
    showText(*box, "kind", BalootType::projectText(kindOf(cards, isSun_)), 150);
    const size_t last = UserData::isArLanguage() ? 0 : cards.size() - 1;
    for (size_t i = 0; i < cards.size(); ++i)
        box->find("last")->add(ProjectCards::makeCard(cards[i]))->setPosition(kCard * (float(i) - float(last)), 0);
    const size_t row = rows_.size();
    rows_.push_back({cards, box, false});
    tick(row, isTicked);
    addClickEventListener(
        box,
        [this, row] {
            if (!rows_[row].isTicked)
                for (size_t other = 0; other < rows_.size(); ++other)
                    if (rows_[other].isTicked && overlap(rows_[row].cards, rows_[other].cards))
                        tick(other, false);
            tick(row, !rows_[row].isTicked);
        },
        {}, 1);
}

void ProjectQuestion::tick(size_t row, bool on)
{
    rows_[row].isTicked = on;
    auto* box = dynamic_cast<NineSlice*>(rows_[row].box);
    const Size size = box->size();
    box->setPicture(on ? "#baloot_g_checkbox01.png" : "#baloot_g_checkbox02.png");
    box->setSize(size);
    box->find("btn_ck")->setVisible(on);
}

void ProjectQuestion::onSecond()
{
    panel_->find<Label>("timettf")->setText(secondsLeft(--left_));
    if (left_ > 0)
        return;
    Projects chosen;
    for (const Row& row : rows_)
        if (row.isTicked)
            chosen.push_back(row.cards);
    remove();
    notify(onTimeUp_, chosen);
}

} // namespace baloot
