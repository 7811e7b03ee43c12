#include "app/utils/views/party/FaceRow.h"

#include "app/utils/models/UserData.h"

#include <cmath>

namespace {

constexpr float kStripMargin = 38, kBesideLine = 16;
constexpr float kFirst = 45, kFacePitch = 100;

} // namespace

void FaceRow::fill(const Node& strip, const Node* line)
{
    setAnchor({0, 0});
    fitToScreen([this, &strip, line] {
        const bool fromRight = UserData::isArLanguage();
        const Size size = strip.size();
        const float start =
            line ? std::abs(line->position().x - (fromRight ? size.width : 0)) + kBesideLine : kStripMargin;
        setSize({size.width - start - kStripMargin, size.height});
        setPosition(fromRight ? kStripMargin : start, 0);
        placeFaces();
    });
}

void FaceRow::addFace(std::unique_ptr<Node> face)
{
    add(std::move(face));
    placeFaces();
    if (UserData::isArLanguage())
        scrollToRight();
}

void FaceRow::placeFaces()
{
    setInnerSize({kFacePitch * float(childCount()), 0});
    const bool fromRight = UserData::isArLanguage();
    float x = kFirst;
    for (Node* shown : children()) {
        shown->setPosition(fromRight ? innerSize().width - x : x, size().height * 0.6f);
        x += kFacePitch;
    }
}
