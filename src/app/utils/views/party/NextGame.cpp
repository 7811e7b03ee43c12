#include "app/utils/views/party/NextGame.h"

#include "app/utils/common/Formats.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Placeholders.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"

#include <cmath>

void tellNextGame(Label& label, std::function<std::string()> words, std::function<double()> left)
{
    constexpr float kOften = 0.2f;
    const auto tell = [&label, words = std::move(words), left = std::move(left)] {
        const int seconds = int(std::ceil(left()));
        GlobalLanguageHandle(&label, fillFormat(words(), seconds > 0 ? serverFormatNumber(seconds) : "…"), true, true);
    };
    label.every(kOften, tell);
    tell();
}

Timer closeBeforeNextGame(Node& result, std::function<double()> left, std::function<void()> close)
{
    constexpr float kOften = 0.2f;
    constexpr double kReading = 10, kShortly = 5;
    return result.every(kOften,
                        [left = std::move(left), close = std::move(close), read = Stage::get().time() + kReading] {
                            if (Stage::get().time() >= read && left() <= kShortly)
                                close();
                        });
}
