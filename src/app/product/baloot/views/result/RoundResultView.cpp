#include "app/product/baloot/views/result/RoundResultView.h"

#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/model/BalootType.h"
#include "app/product/baloot/model/Referee.h"
#include "app/product/baloot/views/table/CardNode.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/SoundType.h"
#include "engine/nodes/Label.h"

#include <algorithm>
#include <cmath>

namespace baloot {

namespace {

constexpr float kProject = 34;
constexpr int kRows = 5, kProjectsRow = 3;
constexpr float kRowsCome = 0.6f, kBetweenRows = 0.1f, kGrowing = 0.15f;

} // namespace

int suitOfProject(const Cards& cards)
{
    if (cards.empty())
        return 0;
    const int suit = suitOf(cards[0]);
    return std::all_of(cards.begin(), cards.end(), [=](int card) { return suitOf(card) == suit; }) ? suit : 0;
}

void RoundResultView::onEnter()
{
    Node* page = add(Layout::loadPopup("layout/baloot/Layer_Baloot_Result.csb"))->find("page");
    panel_ = page->find("bg");
    makeRoom();
    showTexts();
    showTeam("us", result_.us);
    showTeam("them", result_.them);
    showGains();
    showCountDown(int(kShown));
    every(1, [this, left = int(kShown)]() mutable { showCountDown(std::max(--left, 0)); });
    appear(*page);
}

void RoundResultView::appear(Node& page)
{
    constexpr float kLastTrick = 0.3f;
    page.setScale(0);
    run(sequence(wait(kLastTrick), call([this, &page] {
                     SoundType::BALOOT_EFFECT(result_.win == 1 ? BalootSound::GameWin : BalootSound::GameLoss);
                     GlobalPopViewAction(&page);
                 })));
    const auto grow = [&](const std::string& part, int row) {
        Node& figures = *panel_->find(part);
        figures.setScale(1, 0);
        figures.run(sequence(wait(kRowsCome + kBetweenRows * float(row)), ease(Ease::BackOut, scaleTo(kGrowing, 1))));
    };
    for (int row = 1; row <= kRows; ++row)
        grow("row_" + std::to_string(row), row);
    grow("projects_us", kProjectsRow);
    grow("projects_them", kProjectsRow);
    countUp("us_5", before_.us.all, result_.us.score);
    countUp("them_5", before_.them.all, result_.them.score);
}

void RoundResultView::countUp(const char* score, int from, int to)
{
    constexpr float kRowsAreThere = kRowsCome + kBetweenRows * kRows + kGrowing, kCount = 0.7f;
    if (from >= to) // a score that has fallen is counted in another way
        return;
    showText(*panel_, score, std::to_string(from));
    panel_->find(score)->run(
        sequence(wait(kRowsAreThere), tween(kCount, float(from), float(to), [](Node& label, float points) {
                     static_cast<Label&>(label).setText(std::to_string(std::lround(points)));
                 })));
}

void RoundResultView::makeRoom()
{
    constexpr float kOwnPoints = 44;
    const size_t projects = std::max(result_.us.projects.projects.size(), result_.them.projects.projects.size());
    const float more = isMatch_ ? kOwnPoints : 0;
    const Size size = panel_->size();
    panel_->setSize({size.width, size.height + kProject * float(std::max<size_t>(projects, 1) - 1) + more});
    panel_->find("sums")->setPosition(panel_->find("sums")->position() + Vec2{0, more});
    panel_->find("match")->setVisible(isMatch_);
}

void RoundResultView::showTexts()
{
    const auto& tip = BalootConfigHelp::getTip;
    constexpr const char* kTexts[kRows] = {"ROUND_SCORE", "FLOOR", "PROJECTS", "ROUND_POINTS", "SCORE"};
    for (int i = 0; i < kRows; ++i)
        showText(*panel_, "ttf_desc_" + std::to_string(i + 1), tip(kTexts[i]), 210);
    showText(*panel_, "title", tip(isKaboot_ ? "CAPOT" : "RESULT"), 350);
    showText(*panel_, "us", tip("US"), 140);
    showText(*panel_, "them", tip("THEM"), 140);
    showText(*panel_, "ttf_bidding",
             fillMarkers(tip("BODDOMG_RESULT"), {{"TYPE", tip(result_.win == 1 ? "WIN" : "LOSE")}}));
    showText(*panel_->find("match"), "ttf", tip("MY_MATCH_SCORE"), 210);
    showText(*panel_->find("match"), "score", std::to_string(std::max(result_.match_score, 0)));
}

void RoundResultView::showTeam(const std::string& name, const TeamRound& team)
{
    const std::string projects = team.projects.projects.empty() ? "0" : "";
    const std::string figures[] = {std::to_string(team.cards), std::to_string(team.floor), projects,
                                   std::to_string(team.cards + team.floor + team.projects.points),
                                   std::to_string(team.score)};
    for (size_t i = 0; i < std::size(figures); ++i)
        showText(*panel_, name + "_" + std::to_string(i + 1), figures[i]);
    showProjects(name, team.projects.projects);
}

void RoundResultView::showProjects(const std::string& name, const std::vector<ProjectScore>& projects)
{
    Node* column = panel_->find("projects_" + name);
    float y = 0;
    for (const ProjectScore& project : projects) {
        Node* row = column->add(Layout::loadNode("layout/baloot/Node_Baloot_Result_Item.csb"));
        row->setPosition(0, y);
        y -= kProject;
        const int suit = suitOfProject(project.cards);
        row->find("sp")->setVisible(suit > 0);
        if (suit)
            row->find<Sprite>("sp")->setPicture(CardNode::signOf(suit));
        row->find<Label>("ttf")->setText(BalootType::rankNames(project.cards));
        row->find<Label>("ttf")->fit(88);
        row->find<Label>("score")->setText("+" + std::to_string(project.points));
    }
}

/// Shows how many points the deal has added to each score. Shows nothing if a score has fallen: then the server counts
/// in another way.
void RoundResultView::showGains()
{
    const int us = result_.us.score - before_.us.all, them = result_.them.score - before_.them.all;
    if (us < 0 || them < 0)
        return;
    showText(*panel_, "gain_us", "+" + std::to_string(us));
    showText(*panel_, "gain_them", "+" + std::to_string(them));
}

void RoundResultView::showCountDown(int left)
{
    const int us = result_.us.score, them = result_.them.score;
    const bool isLast = !isMatch_ && us != them && std::max(us, them) >= Referee::kGoal;
    showText(*panel_, "ttf_desc",
             isLast ? "" : fillMarkers(BalootConfigHelp::getTip("TIME_OUT_SEC"), {{"COUNT", std::to_string(left)}}));
}

} // namespace baloot
