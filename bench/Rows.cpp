/*
 * Scrolls a list of 500 rows, each with a background, a round photo and two outlined texts, once
 * in our engine and once in SFML. Both sides take their pictures, texts and scroll position from
 * the same functions, so that they draw the same scene. The constructors write the pictures into
 * the temporary folder before they load them. `rowContest` returns only functions that make the
 * contestants, so nothing is built until one is called.
 */
#include "bench/OurContestant.h"
#include "bench/SfmlContestant.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/ListView.h"

#include <cmath>
#include <filesystem>

namespace {

constexpr int kRows = 500;
constexpr int kPhotos = 25;
constexpr int kPhotoSize = 64;
constexpr float kOutline = 2;
constexpr float kStep = 7; // points that the list scrolls in a frame
constexpr Size kRow{600, 80};
constexpr Rect kView{340, 40, 600, 640};
// 500 * 80 - 640 = 39360.
constexpr float kMost = kRows * kRow.height - kView.height; // points that the list can scroll

std::string pathOf(const std::string& picture)
{
    return std::filesystem::temp_directory_path() / ("bench_" + picture + ".png");
}
// The photos repeat after 25 rows: row 27 shows photo 2.
std::string photoOf(int row)
{
    return pathOf("photo" + std::to_string(row % kPhotos));
}
std::string nameOf(int row)
{
    return "Player " + std::to_string(row + 1);
}
std::string goldOf(int row)
{
    return std::to_string((kRows - row) * 1234);
}

// The list runs to its end and back, without a jump. Frame 5622 is at 39354 points; frame 5623
// would be at 39361, one past the end, and so gives 78720 - 39361 = 39359.
float scrolledAt(int frame)
{
    const float way = std::fmod(frame * kStep, 2 * kMost);
    return way < kMost ? way : 2 * kMost - way;
}

void makePicture(const std::string& path, int width, int height, std::function<Color(int x, int y)> colorAt)
{
    Image image(width, height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            const Color color = colorAt(x, y);
            const uint8_t pixel[] = {color.r, color.g, color.b, color.a};
            std::copy_n(pixel, 4, image.at(x, y));
        }
    image.savePng(path);
}

void makePictures()
{
    // A dark line of four pixels parts the rows. Below it the color grows lighter, up to 139 red
    // and 169 green at y = 79.
    makePicture(pathOf("row"), int(kRow.width), int(kRow.height), [](int, int y) {
        return y < 4 ? Color{20, 20, 60} : Color{60 + y, 90 + y, 160};
    });
    makePicture(pathOf("disc"), kPhotoSize, kPhotoSize, [](int x, int y) {
        const float middle = kPhotoSize / 2.0f;
        // The half pixel measures from the middle of each pixel, which keeps the disc even on all
        // sides.
        return std::hypot(x + 0.5f - middle, y + 0.5f - middle) < middle ? Color{255, 255, 255} : Color{0, 0, 0, 0};
    });
    for (int photo = 0; photo < kPhotos; ++photo)
        makePicture(photoOf(photo), kPhotoSize, kPhotoSize, [=](int x, int y) {
            // The largest values are 63 * 4 = 252 and 24 * 10 = 240, so they fit into a byte. A
            // larger `kPhotoSize` or more photos would need other factors.
            return Color{x * 4, y * 4, photo * 10};
        });
}

class OurRows : public OurContestant {
public:
    OurRows()
    {
        // Comes first, since the rows name these files.
        makePictures();
        list_ = scene().add<ListView>();
        list_->setAnchor({0, 0});
        list_->setPosition(kView.x, kView.y);
        list_->setSize({kView.width, kView.height});
        // The SFML side draws no bar either.
        list_->setBar(false);
        for (int row = 0; row < kRows; ++row)
            list_->add(makeRow(row));
    }

protected:
    // The list takes its position as a percentage of the way: frame 100 is at 700 of 39360 points,
    // about 1.78.
    void change(int number) override { list_->scrollTo({0, scrolledAt(number) / kMost * 100}); }

private:
    static std::unique_ptr<Node> makeRow(int number)
    {
        auto row = std::make_unique<Node>();
        row->setSize(kRow);
        row->add<Sprite>(pathOf("row"))->setPosition(kRow.width / 2, kRow.height / 2);
        // The white disc gives the clip its shape, and the photo is added inside it. SFML gets the
        // same look from a textured circle.
        auto* avatar = row->add<Clip>(std::make_unique<Sprite>(pathOf("disc")));
        avatar->add<Sprite>(photoOf(number));
        avatar->setPosition(50, kRow.height / 2);
        addText(*row, nameOf(number), 110);
        addText(*row, goldOf(number), 450);
        return row;
    }

    static void addText(Node& row, const std::string& text, float x)
    {
        auto* label = row.add<Label>(text, 28, "fonts/bold.ttf");
        label->setOutline({30, 30, 80}, kOutline);
        // The label hangs by the middle of its left edge, so names of different length begin at
        // the same x.
        label->setAnchor({0, 0.5f});
        label->setPosition(x, kRow.height / 2);
    }

    ListView* list_;
};

#ifdef WITH_SFML
/// The list as SFML draws it: only the rows in sight, in a view that cuts them off at the list's edge.
class SfmlRows : public SfmlContestant {
public:
    SfmlRows()
    {
        makePictures();
        font_.loadFromFile(kFontFile);
        load(background_, pathOf("row"));
        for (int i = 0; i < kPhotos; ++i)
            load(photos_[i], photoOf(i));
        // Comes after the loading, since a sprite takes its size from the texture at the moment it
        // is made.
        for (int i = 0; i < kRows; ++i)
            rows_.push_back(makeRow(i));
        view_.setSize(kView.width, kView.height);
        // SFML wants fractions of the target, counted from its upper edge, while `kView` counts y
        // from the bottom; hence the 1 minus the top.
        view_.setViewport({kView.x / kWidth, 1 - kView.top() / kHeight, kView.width / kWidth, kView.height / kHeight});
    }

protected:
    void draw(int number, sf::RenderTarget& target) override
    {
        const float scrolled = scrolledAt(number);
        // The view is as high as the list, so this center puts its upper edge at `scrolled`.
        view_.setCenter(kView.width / 2, scrolled + kView.height / 2);
        target.setView(view_);
        // At the very end (39360 + 640) / 80 gives 500, one past the last row, so the result is
        // held to 499. At the start it gives 8, a row that only touches the lower edge.
        const int last = std::min(int((scrolled + kView.height) / kRow.height), kRows - 1);
        for (int i = int(scrolled / kRow.height); i <= last; ++i) {
            const Row& row = rows_[i];
            target.draw(row.background);
            target.draw(row.avatar);
            target.draw(row.name);
            target.draw(row.gold);
        }
    }

private:
    struct Row {
        sf::Sprite background;
        sf::CircleShape avatar;
        sf::Text name, gold;
    };

    static void load(sf::Texture& texture, const std::string& path)
    {
        texture.loadFromFile(path);
        texture.setSmooth(true);
    }

    Row makeRow(int number) const
    {
        const float top = number * kRow.height, radius = kPhotoSize / 2.0f;
        Row row{sf::Sprite(background_), sf::CircleShape(radius), makeText(nameOf(number), 110, top),
                makeText(goldOf(number), 450, top)};
        row.background.setPosition(0, top);
        row.avatar.setTexture(&photos_[number % kPhotos]);
        // SFML places a circle by the upper left corner of its box: x is 50 - 32 = 18, and y is 8
        // below the row's top.
        row.avatar.setPosition(50 - radius, top + kRow.height / 2 - radius);
        return row;
    }

    sf::Text makeText(const std::string& text, float x, float top) const
    {
        sf::Text result(text, font_, 28);
        result.setOutlineColor({30, 30, 80});
        result.setOutlineThickness(kOutline);
        result.setPosition(x, top + 22);
        return result;
    }

    // The rows keep pointers to the font and the textures, so these must outlive them, and a
    // contestant must not be copied or moved once it has rows.
    sf::Font font_;
    sf::Texture background_;
    sf::Texture photos_[kPhotos];
    std::vector<Row> rows_;
    sf::View view_;
};
#endif

} // namespace

Contest rowContest()
{
    Contest result{"500 rows with round avatars scroll", [] { return std::make_unique<OurRows>(); }, nullptr};
#ifdef WITH_SFML
    // Without SFML this stays nullptr, by which the caller knows that there is no other side.
    result.sfml = [] { return std::make_unique<SfmlRows>(); };
#endif
    return result;
}
