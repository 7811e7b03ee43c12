#include "app/product/yahtzee/views/pve/YahtzeeLayerAchievement.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeSound.h"
#include "app/product/yahtzee/views/guide/YahtzeeGuide.h"
#include "app/product/yahtzee/views/pve/YahtzeeLayerAchievementGushipu.h"
#include "app/product/yahtzee/views/pve/YahtzeeLayerAchievementRanking.h"
#include "app/product/yahtzee/views/pve/YahtzeeLayerAchievementReceived.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/render/Pictures.h"
#include "engine/ui/PageView.h"

#include <algorithm>

namespace yahtzee {

namespace {

constexpr int kAchievementPages = 7;
constexpr float kBeforeClimb = 0.1f, kClimb = 2;
constexpr float kWidest = 720, kBesideTitle = 236, kFriendsWidth = 112;
constexpr float kBeforeStar = 20;
constexpr Color kReached{182, 255, 60}, kAhead{251, 236, 8};
/// The outline of the title on each page, in the colour of the page's sky.
constexpr Color kRims[kAchievementPages] = {{42, 20, 64},  {48, 22, 54},  {26, 18, 80}, {24, 92, 130},
                                            {143, 47, 26}, {11, 74, 134}, {36, 22, 92}};
constexpr float kRim = 5.5f;

constexpr float kBob = 0.8f, kBobHeight = 8;

constexpr int kShownPage = 1; // the page that the tutorial shows

void addCreatures(Node& picture, int number)
{
    struct Creature {
        int picture;
        YahtzeeAnimation::Effect (*make)();
        Vec2 feet;
        float scale;
    };
    using Animation = YahtzeeAnimation;
    static const Creature kCreatures[] = {
        {1, Animation::pveAchGuangtuanAnimation, {480, 948}, 0.5f},
        {2, Animation::pveAchSadAnimation, {454, 520}, 1.18f},
        {3, Animation::openingHuhu, {667, 504}, 0.86f},
        {5, [] { return Animation::pveAchDesertfoxAnimation(3); }, {270, 814}, 0.3f},
        {5, [] { return Animation::pveAchDesertfoxAnimation(2); }, {244, 641}, 0.42f},
        {5, Animation::pveAchCamelAnimation, {456, 618}, 1},
        {5, [] { return Animation::pveAchDesertfoxAnimation(1); }, {697, 579}, 0.54f},
        {5, Animation::pveAchLizardAnimation, {595, 522}, 0.38f},
        {7, Animation::pveAchTelephoneAnimation, {635, 730}, 0.8f},
        {7, Animation::pveAchVergenceAnimation, {248, 956}, 0.4f},
        {7, Animation::pveAchTwinklebrowAnimation, {712, 956}, 0.4f},
        {7, Animation::pveAchRaiseEyebrowAnimation, {874, 976}, 0.4f},
    };
    for (const Creature& each : kCreatures)
        if (each.picture == number) {
            Node* creature = picture.add(each.make());
            creature->setAnchor({0.5f, 0});
            creature->setPosition(each.feet);
            creature->setScale(each.scale);
        }
}

int pageOf(size_t step)
{
    return std::max(kAchievementPages - 1 - int(step), 0);
}

std::string pictureOf(int page)
{
    return "yahtzee_sd/common_bg/yahtzee_achievement_" + std::to_string(page + 1) + ".png";
}

} // namespace

void YahtzeeLayerAchievement::onEnter()
{
    open("layout/yahtzee/Layer_Yahtzee_Achievement.csb", "btn_close");
    spread("rank", kWidest);
    say("ttf_title_1", "YA_CHENGJIU_SAVE", size().width - kBesideTitle);
    say("ttf_title_2", "YA_CHENGJIU_RANKING", kFriendsWidth);
    addClickEventListener(&part("btn_gushi"), [this] {
        add(std::make_unique<YahtzeeLayerAchievementGushipu>(int(step()) + 1), LobbyPopup::kZ);
    });
    if (!YahtzeeGuide::isLearning())
        addClickEventListener(&part("btn_receive"), [this] { openGift(); });
    part("btn_receive")
        .run(forever(sequence(ease(Ease::SineInOut, moveBy(kBob, {0, kBobHeight})),
                              ease(Ease::SineInOut, moveBy(kBob, {0, -kBobHeight})))));
    YahtzeeAnimation::twinkle(part("receive"));
    addPages();
    askForFriends();
    every(1, [this] { makeNoise(++seconds_); });
}

void YahtzeeLayerAchievement::onExit()
{
    ModeLayer::onExit();
    YahtzeeSound::bgMusic();
    for (const char* creature : {"guangtuan", "sad", "desert_fox", "lizard", "vergence", "twinkle", "raise_eyebrow",
                                 "camel", "huhu", "telephone"})
        YahtzeeAnimation::removePngAnimation(creature);
    for (int page = 0; page < kAchievementPages; ++page)
        Pictures::releaseFile(pictureOf(page));
}

// ---- The pages

/// Adds the pages, from the princess at the top down to the beginning of the road.
void YahtzeeLayerAchievement::addPages()
{
    auto& view = part<PageView>("pageView");
    for (int page = 0; page < kAchievementPages; ++page) {
        Node* place = view.add<Node>();
        place->setAnchor({0.5f, 0.5f});
        place->setSize(view.size());
    }
    view.onPage = [this](int) { showStep(); };
    view.onScroll = [this, &view] { buildPagesNear(view.page()); };
    view.scrollToPage(kAchievementPages - 1);
    showStep();
    delayCallBack(this, kBeforeClimb, [this] { climb(); });
}

void YahtzeeLayerAchievement::climb()
{
    auto& view = part<PageView>("pageView");
    if (YahtzeeGuide::isLearning()) {
        view.setTouchEnabled(false);
        view.scrollToPage(kShownPage, kClimb);
        // The hint comes after the climb, since it darkens the road.
        delayCallBack(this, kClimb, [] { YahtzeeGuide::reach({YahtzeeGuide::Gift}); });
        return;
    }
    const std::vector<Season::Step> steps = Season(app->userData->of<Account>()).steps();
    const auto reached =
        size_t(std::count_if(steps.begin(), steps.end(), [](const Season::Step& step) { return step.isReached; }));
    view.scrollToPage(pageOf(first_.value_or(reached)), kClimb);
}

/// Makes the page that shows and its neighbours, and removes all others, since their pictures are large.
void YahtzeeLayerAchievement::buildPagesNear(int page)
{
    const std::vector<Node*> places = part<PageView>("pageView").children();
    for (int i = 0; i < int(places.size()); ++i) {
        const bool isNear = std::abs(i - page) <= 1;
        const bool isMade = places[size_t(i)]->childCount();
        if (isNear && !isMade) {
            places[size_t(i)]->add(makePage(i));
        } else if (!isNear && isMade) {
            places[size_t(i)]->removeChildren();
            Pictures::releaseFile(pictureOf(i));
        }
    }
}

/// Makes a page: a picture that covers the screen, and on it all that moves. In a wide window the picture is higher
/// than its page, which cuts it off. In Arabic the picture is mirrored, since the gift lies on the other side.
std::unique_ptr<Node> YahtzeeLayerAchievement::makePage(int page) const
{
    auto shown = std::make_unique<Clip>(std::make_unique<ColorLayer>(Color::black(), 255, size()));
    shown->setSize(size());
    auto* picture = shown->add<Sprite>(pictureOf(page));
    const Size own = picture->size();
    picture->fitToScreen([this, own, picture] {
        const Size screen = size();
        const float scale = std::max(screen.width / own.width, screen.height / own.height);
        picture->setScale(UserData::isArLanguage() ? -scale : scale, scale);
        picture->setPosition(screen.width / 2, screen.height / 2);
    });
    auto* scenery = picture->add<Puppet>("yahtzee_sd/animate/road/page" + std::to_string(page + 1) + ".ExportJson");
    scenery->setAnchor({0.5f, 0.5f});
    scenery->setPosition(own.width / 2, own.height / 2);
    scenery->play(1);
    addCreatures(*picture, page + 1);
    return shown;
}

// ---- The step that the page shows

size_t YahtzeeLayerAchievement::step() const
{
    return size_t(kAchievementPages - 1 - part<PageView>("pageView").page());
}

void YahtzeeLayerAchievement::showStep()
{
    const int page = part<PageView>("pageView").page();
    buildPagesNear(page);
    part<Label>("ttf_title_1").setOutline(kRims[page], kRim);
    showGift();
    showPhotos();
    showFriends();
    if (std::exchange(shownPage_, page) == page)
        return;
    rings_ = 0;
    YahtzeeSound::achievement(int(step()) + 1);
}

void YahtzeeLayerAchievement::showGift() const
{
    const std::vector<Season::Step> steps = Season(app->userData->of<Account>()).steps();
    part("receive").setVisible(step() < steps.size());
    if (step() >= steps.size())
        return;
    const Season::Step& shown = steps[step()];
    const bool waits = shown.isReached && !shown.isTaken;
    for (Node* light : part("receive").children())
        if (light->name() == "spark" || light->name() == "icon_kuang")
            light->setVisible(waits);
    part("duihao").setVisible(shown.isReached && shown.isTaken);
    auto& score = part<Label>("ttf_01");
    score.setText(std::to_string(app->userData->of<Account>().seasonScore));
    score.setColor(shown.isReached ? kReached : kAhead);
    part("icon_jifen").setPosition(score.position().x - score.size().width - kBeforeStar, score.position().y);
    auto& needed = part<Label>("ttf_03");
    needed.setText(std::to_string(shown.score));
    const float left = part("icon_jifen").position().x - kBeforeStar, right = needed.position().x + needed.size().width;
    part("score").setPosition(-(left + right) / 2, 0);
}

void YahtzeeLayerAchievement::openGift()
{
    const std::vector<Season::Step> steps = Season(app->userData->of<Account>()).steps();
    if (step() >= steps.size())
        return showGift(); // hides the gift, since the season is over
    Node* gift =
        add(std::make_unique<YahtzeeLayerAchievementReceived>(steps[step()], [this] { showGift(); }), LobbyPopup::kZ);
    if (!steps[step()].isTaken)
        gift->whenLeft(whileAlive(this, [this] { delayCallBack(this, kBeforeClimb, [this] { goOn(); }); }));
}

/// Leads on to the next step once the player has taken the gift of this one.
void YahtzeeLayerAchievement::goOn() const
{
    const Season season(app->userData->of<Account>());
    if (step() < season.steps().size() && season.steps()[step()].isTaken)
        part<PageView>("pageView").scrollToPage(pageOf(season.next()), kClimb);
}

void YahtzeeLayerAchievement::makeNoise(int second)
{
    constexpr int kRing = 2, kMostRings = 3, kRattle = 5;
    if (step() == 0 && second % kRing == 0 && rings_++ < kMostRings)
        YahtzeeSound::telephoneBell();
    if (step() != kAchievementPages - 2 || second % kRattle)
        return;
    YahtzeeSound::longZiZhuang();
    const auto isScenery = [](const Node& node) { return dynamic_cast<const Puppet*>(&node) != nullptr; };
    const auto& pages = part<PageView>("pageView");
    if (auto* scenery = dynamic_cast<Puppet*>(pages.children()[size_t(pages.page())]->search(isScenery)))
        scenery->play("rattle", Puppet::Loop::Once, 1);
}

// ---- Friends

void YahtzeeLayerAchievement::askForFriends()
{
    Requests::getRoad(
        whileAlive(this, [this](const nlohmann::json& reply) { setPlayers(rankPlayers(fieldOf(reply, "data"))); }));
}

void YahtzeeLayerAchievement::setPlayers(std::vector<RoadPlayer> players)
{
    players_ = std::move(players);
    showFriends();
    addClickEventListener(&part("btn_rank"), [this] {
        Node* ranking = add(std::make_unique<YahtzeeLayerAchievementRanking>(players_), LobbyPopup::kZ);
        part("rank").setVisible(false); // the page's own list would shine through the ranking
        ranking->whenLeft(whileAlive(&part("rank"), [this] { part("rank").setVisible(true); }));
    });
}

void YahtzeeLayerAchievement::showPhotos() const
{
    constexpr size_t kSteps[] = {2, 4, 5};
    const std::vector<Season::Step> steps = Season(app->userData->of<Account>()).steps();
    part("photos").setVisible(step() == kAchievementPages - 1);
    for (size_t i = 0; i < std::size(kSteps); ++i) {
        Node& photo = part("photo_" + std::to_string(i + 1));
        photo.setVisible(kSteps[i] < steps.size());
        if (kSteps[i] < steps.size())
            photo.find<Label>("points")->setText(std::to_string(steps[kSteps[i]].score));
    }
}

/// Shows the first three players of this page. If the player is not among them, their own row stands above or below, as
/// their place has it, but always at the foot of the page with the photos.
void YahtzeeLayerAchievement::showFriends()
{
    std::vector<WaitingFace> faces;
    Node* rows[] = {&part("rank_01"), &part("rank_02"), &part("rank_03")};
    for (Node* row : rows)
        row->setVisible(false);
    Node& own = part("rank_my");
    own.setVisible(false);
    size_t next = 0;
    bool isAhead = false;
    for (const RoadPlayer& player : players_)
        if (isOnPage(player) && next < std::size(rows)) {
            rows[next]->setVisible(true);
            showPlayer(*rows[next++], player, faces);
        } else if (player.isMe()) {
            own.setVisible(true);
            showPlayer(own, player, faces);
            isAhead = !next && !part("photos").visible();
        }
    const float top = rows[0]->position().y, pitch = top - rows[1]->position().y;
    own.setPosition(own.position().x, isAhead ? top : top - pitch * float(std::size(rows)));
    part("node_rank").setPosition(part("node_rank").position().x, isAhead ? -pitch : 0);
    showFaces(std::move(faces));
}

/// Whether somebody is on this page of the road, on the way to its prize. Nobody is on the last page, the princess's:
/// whoever has reached it counts for the page before.
bool YahtzeeLayerAchievement::isOnPage(const RoadPlayer& player) const
{
    const std::vector<Season::Step> steps = Season(app->userData->of<Account>()).steps();
    const size_t shown = step();
    if (shown >= steps.size() || shown == kAchievementPages - 1)
        return false;
    const bool isBeyondLast = shown == 0 || player.score >= steps[shown - 1].score;
    return isBeyondLast && (shown == kAchievementPages - 2 || player.score < steps[shown].score);
}

} // namespace yahtzee
