#include "app/product/yahtzee/views/guaguaka/Foil.h"

#include "engine/nodes/Drawing.h"
#include "engine/nodes/Sprite.h"
#include "engine/render/Snapshot.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace yahtzee {

namespace {

constexpr float kFinger = 30;
// The points at which the foil is checked: how far they lie from a field's edge, and from each other
constexpr float kEdge = 20, kStep = 10;
constexpr float kEnough = 0.35f;

float distanceToSegment(Vec2 point, Vec2 from, Vec2 to)
{
    const Vec2 way = to - from, there = point - from;
    const float length = way.x * way.x + way.y * way.y;
    const float share = length > 0 ? std::clamp((there.x * way.x + there.y * way.y) / length, 0.0f, 1.0f) : 0;
    return point.distance({from.x + share * way.x, from.y + share * way.y});
}

} // namespace

Foil::Foil(Size area, const std::string& picture, const std::vector<Vec2>& fields)
    : picture_(std::make_unique<Snapshot>(area, 1.5f))
{
    setSize(area);
    for (Vec2 middle : fields) {
        Sprite piece(picture);
        piece.setPosition(middle);
        picture_->draw(piece);
        const Size size = piece.size();
        Field field;
        for (float x = kEdge; x <= size.width - kEdge; x += kStep)
            for (float y = kEdge; y <= size.height - kEdge; y += kStep)
                field.covered.push_back(middle + Vec2{x - size.width / 2, y - size.height / 2});
        field.points = field.covered.size();
        fields_.push_back(std::move(field));
    }
    add<Sprite>(picture_->frame())->setPosition(area.width / 2, area.height / 2);
    Stage::get().events().listen(kGraphicsLost, *this, [this](const Event&) { vanish(); });
}

Foil::~Foil() = default;

void Foil::rub(Vec2 from, Vec2 to)
{
    Drawing finger;
    finger.setBlend(Blend::Erase);
    finger.segment(from, to, kFinger, Color::black());
    picture_->draw(finger);
    changed();
    for (Field& field : fields_) {
        std::vector<Vec2>& points = field.covered;
        points.erase(std::remove_if(points.begin(), points.end(),
                                    [&](Vec2 point) { return distanceToSegment(point, from, to) <= kFinger; }),
                     points.end());
    }
}

bool Foil::isOpen() const
{
    return std::all_of(fields_.begin(), fields_.end(), [](const Field& field) {
        return float(field.points - field.covered.size()) >= kEnough * float(field.points);
    });
}

void Foil::vanish()
{
    picture_->clear();
    for (Field& field : fields_)
        field.covered.clear();
    changed();
}

} // namespace yahtzee
