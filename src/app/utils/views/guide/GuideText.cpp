#include "app/utils/views/guide/GuideText.h"

#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "app/utils/models/UserData.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Places.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace {

constexpr const char* kGuideText = "layout/lobby/GuideText.csb";
constexpr const char* kGuideFox = "yahtzee_sd/animate/pet/vexo/vexo.skel";

void addFox(Node& place)
{
    constexpr float kScale = 1.14f, kFeet = 11;
    auto* fox = place.add<Puppet>(kGuideFox);
    fox->setAnchor({0.5f, 0});
    fox->setPosition(place.size().width / 2, kFeet);
    fox->setScale(kScale);
    fox->play("Standby", Puppet::Loop::Forever);
}

} // namespace

void readGuideAhead()
{
    LayoutFile::readAhead(kGuideText);
    Puppet::load(kGuideFox);
}

Node* addGuideText(Node& parent, const std::string& text)
{
    constexpr float kAroundText = 66, kFox = 144;
    Node* box = parent.add(Layout::loadNode(kGuideText));
    box->setSize({std::min(box->size().width, Stage::get().size().width - kFox), box->size().height});
    auto* label = box->find<Label>("ttf");
    GlobalLoadLanguageHandle(label, text, true, true);
    box->setSize({box->size().width, std::max(box->size().height, label->size().height + kAroundText)});
    addFox(*box->find("fox"));
    if (UserData::isArLanguage()) {
        GlobalViewFlipping(box);
        box->find("fox")->setScale(-1, 1);
        box->setAnchor({1 - box->anchor().x, box->anchor().y});
    }
    return box;
}

void placeGuideText(Node& box, const Rect& about, bool isBelow)
{
    constexpr float kFeet = 80, kEars = 100, kEdge = 8;
    const Node& fox = *box.find("fox");
    const float ears = std::max(fox.position().y + fox.size().height - box.size().height, 0.0f);
    const Size screen = Stage::get().size();
    const float half = box.size().height / 2, above = screen.height - about.top(), below = about.y;
    const float middle = above >= below && !isBelow ? about.top() + kFeet + half : about.y - kEars - half;
    const float highest = screen.height - half - ears - kEdge;
    box.setPosition(screen.width / 2, std::max(std::min(middle, highest), half + kFeet + kEdge));
}

std::unique_ptr<NineSlice> makeGuideBox(const char* picture, const Rect& area)
{
    auto box = std::make_unique<NineSlice>(picture);
    box->setSize({area.width, area.height});
    box->setPosition(middleOf(area));
    return box;
}

void addTapSign(Node& box)
{
    constexpr float kHeight = 10, kBob = 8, kBeat = 0.4f;
    Sheets::use(box, "resources_sd/ludo_guide");
    auto* sign = box.add<Sprite>("#ludo_guide_next.png");
    sign->setName("tap_sign");
    sign->setPosition(box.size().width / 2, kHeight);
    sign->run(forever(sequence(moveBy(kBeat, {0, -kBob}), moveBy(kBeat, {0, kBob}))));
}
