#include "engine/ui/ListView.h"

void ListView::insert(std::unique_ptr<Node> item, size_t index)
{
    inserting_ = true;
    std::vector<Node*> behind = children();
    add(std::move(item));
    for (size_t i = index; i < behind.size(); ++i)
        behind[i]->moveTo(*this, behind[i]->z());
    inserting_ = false;
    placeChildren();
}

void ListView::setMargin(float margin)
{
    margin_ = margin;
    placeChildren();
}

void ListView::setGravity(Gravity gravity)
{
    gravity_ = gravity;
    placeChildren();
}

void ListView::placeChildren()
{
    if (inserting_)
        return;
    const std::vector<Node*> items = children();
    float length = items.empty() ? 0 : margin_ * float(items.size() - 1);
    for (const Node* item : items)
        length += vertical() ? item->size().height : item->size().width;
    setInnerSize(vertical() ? Size{0, length} : Size{length, 0});

    const Size inner = innerSize();
    const float share = gravity_ == Gravity::Start ? 0 : gravity_ == Gravity::Centre ? 0.5f : 1;
    float used = 0;
    for (Node* item : items) {
        Size box = item->size();
        float aside = share * (vertical() ? inner.width - box.width : inner.height - box.height);
        Vec2 corner =
            vertical() ? Vec2{aside, inner.height - used - box.height} : Vec2{used, inner.height - aside - box.height};
        item->setPosition(corner + Vec2{item->anchor().x * box.width, item->anchor().y * box.height});
        used += margin_ + (vertical() ? box.height : box.width);
    }
}
