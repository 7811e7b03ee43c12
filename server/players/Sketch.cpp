#include "server/players/Sketch.h"

#include "app/product/guess/model/Picture.h"
#include "app/utils/common/JsonValues.h"
#include "engine/io/Files.h"

#include <filesystem>

namespace server {

namespace {

/// The page on a phone of the usual shape, in points, and the square on it that a sketch fills.
constexpr double kPageWidth = 580, kPageHeight = 676, kSquare = 560, kLeft = 10, kBelow = 105;

const json& sketches()
{
    static const std::string file = std::filesystem::absolute("server/players/sketches.json").string();
    static const json all = Json::decode(Files::read(file).value_or("")).value_or(json::object());
    return all;
}

} // namespace

const std::vector<int>& sketchedWords()
{
    static const std::vector<int> words = [] {
        std::vector<int> words;
        for (const auto& [word, sketch] : sketches().items())
            words.push_back(std::stoi(word));
        return words;
    }();
    return words;
}

json readSketch(int word)
{
    using Operation = guess::Picture::Operation;
    const json& sketch = fieldOf(sketches(), std::to_string(word).c_str());
    json records = json::array();
    if (const int page = int(toInteger(sketch, "page")))
        records.push_back({Operation::Page, page, page});
    for (const json& stroke : toList(fieldOf(sketch, "strokes"))) {
        records.push_back({Operation::Pen, stroke["pen"], stroke["color"]});
        const json& points = stroke["points"];
        json last;
        for (size_t i = 0; i + 1 < points.size(); i += 2) {
            const json point{int((kLeft + points[i].get<double>() * kSquare) / kPageWidth * 1000),
                             int((kBelow + points[i + 1].get<double>() * kSquare) / kPageHeight * 1000)};
            records.push_back(i ? json{point[0], point[1], last[0], last[1]} : point);
            last = point;
        }
    }
    return records;
}

} // namespace server
