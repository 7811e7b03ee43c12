/*
 * Builds the same scene of 300 outlined labels for our engine and for SFML, to compare their
 * costs. Both sides take texts, places and the choice of changing labels from the same three
 * functions, so they do equal work. Ours keeps the labels in a scene and touches only those that
 * change, while the SFML side also hands each label to the target in every frame. labelContest()
 * returns factories, so nothing is built until one is called.
 */
#include "bench/OurContestant.h"
#include "bench/SfmlContestant.h"
#include "engine/nodes/Label.h"

namespace {

constexpr int kLabels = 300;
constexpr int kChanging = 30;
constexpr int kColumns = 10;
constexpr float kTextSize = 20;
constexpr float kOutline = 2;

std::string textOf(int label, int frame)
{
    // The number keeps five digits, from 10000 to 99999. Label 1 in frame 2 gives 7919 + 74 =
    // 7993, hence "Gold 17993".
    return "Gold " + std::to_string(10000 + (label * 7919 + frame * 37) % 90000);
}

/// The left end of a label's base line, from the lower left corner of the picture.
Vec2 placeOf(int label)
{
    // Label 23 is in column 3 and row 2, at 10 + 3 * 128 = 394 and 8 + 2 * 24 = 56.
    return {10 + label % kColumns * (kWidth / float(kColumns)), 8 + label / kColumns * 24.0f};
}

int changingLabel(int frame, int index)
{
    // The block of 30 moves on with each frame and comes round after ten: frame 11 changes labels
    // 30 to 59.
    return (frame * kChanging + index) % kLabels;
}

class OurLabels : public OurContestant {
public:
    OurLabels()
    {
        for (int i = 0; i < kLabels; ++i) {
            Label* label = scene().add<Label>(textOf(i, 0), kTextSize, "fonts/bold.ttf");
            label->setOutline({0, 80, 160}, kOutline);
            label->setAnchor({0, 0});
            label->setPosition(placeOf(i) - Vec2{0, label->size().height - kTextSize});
            labels_.push_back(label);
        }
    }

protected:
    void change(int number) override
    {
        for (int i = 0; i < kChanging; ++i) {
            const int label = changingLabel(number, i);
            labels_[label]->setText(textOf(label, number));
        }
    }

private:
    std::vector<Label*> labels_;
};

#ifdef WITH_SFML
class SfmlLabels : public SfmlContestant {
public:
    SfmlLabels()
    {
        font_.loadFromFile(kFontFile);
        for (int i = 0; i < kLabels; ++i) {
            labels_.emplace_back(textOf(i, 0), font_, unsigned(kTextSize));
            labels_.back().setOutlineColor({0, 80, 160});
            labels_.back().setOutlineThickness(kOutline);
            // SFML counts from the top and places a text by its upper edge: label 0 goes to 720 -
            // 8 - 20 = 692.
            labels_.back().setPosition(placeOf(i).x, kHeight - placeOf(i).y - kTextSize);
        }
    }

protected:
    void draw(int number, sf::RenderTarget& target) override
    {
        for (int i = 0; i < kChanging; ++i) {
            const int label = changingLabel(number, i);
            labels_[label].setString(textOf(label, number));
        }
        for (const sf::Text& label : labels_)
            target.draw(label);
    }

private:
    // Declared before the labels, which point to it, so that it outlives them.
    sf::Font font_;
    std::vector<sf::Text> labels_;
};
#endif

} // namespace

Contest labelContest()
{
    Contest result{"300 labels of which 30 change their text", [] { return std::make_unique<OurLabels>(); }, nullptr};
#ifdef WITH_SFML
    result.sfml = [] { return std::make_unique<SfmlLabels>(); };
#endif
    return result;
}
