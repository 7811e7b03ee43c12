#include "looks/Viewer.h"

#include "app/Game.h"
#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/StartUp.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/network/NetworkNews.h"
#include "app/utils/views/lobby/LanguageChoice.h"
#include "engine/base/Random.h"
#include "engine/layout/LayoutFile.h"
#include "engine/render/Pictures.h"
#include "looks/Look.h"
#include "looks/Room.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <sstream>
#include <stdexcept>

namespace {

constexpr float kFrame = 1 / 30.0f;

double milliseconds()
{
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return 1e3 * double(time.tv_sec) + 1e-6 * double(time.tv_nsec);
}

std::vector<float> numbers(std::string text)
{
    for (char& letter : text)
        if (letter == ',' || letter == 'x')
            letter = ' ';
    std::istringstream in(text);
    std::vector<float> list;
    for (float number; in >> number;)
        list.push_back(number);
    return list;
}

} // namespace

void Viewer::carryOut(const std::string& option, const std::string& value)
{
    if (option == "--lang")
        setLanguage(value);
    else if (option == "--game")
        setGame(std::atoi(value.c_str()));
    else if (option == "--sheet")
        Pictures::loadSheet(value);
    else if (option == "--size")
        setSize(numbers(value));
    else if (option == "--wait")
        play(std::strtof(value.c_str(), nullptr));
    else if (option == "--tap")
        tap(value);
    else if (option == "--drag")
        drag(numbers(value));
    else if (option == "--type")
        type(value);
    else if (option == "--measure")
        measure(std::strtof(value.c_str(), nullptr));
    else if (option == "-o")
        save(value);
    else
        throw std::invalid_argument("cannot do " + option + " " + value);
}

void Viewer::setLanguage(const std::string& language)
{
    if (std::find(LANGUAGE_LIST.begin(), LANGUAGE_LIST.end(), language) == LANGUAGE_LIST.end())
        throw std::invalid_argument("the client does not speak " + language);
    if (opened_)
        return chooseLanguage(language);
    LANGUAGE = Platform::language = PLATFORM_LANGUAGE = language;
}

void Viewer::chooseLanguage(const std::string& language)
{
    if (!AppBase::getRunningScene())
        throw std::invalid_argument("only a whole scene can change its language");
    const Node& choice = *LanguageChoice::open(*AppBase::getRunningScene());
    play(1);
    ::tap(*choice.find(language));
    ::tap(*choice.find("btn_confirm"));
    play(1);
}

void Viewer::setGame(int id)
{
    if (!Game::find(id))
        throw std::invalid_argument("there is no such game; --help tells them by their numbers");
    Platform::gameId = cur_gameId = id;
}

void Viewer::setSize(const std::vector<float>& pixels)
{
    if (pixels.size() != 2 || pixels[0] < 1 || pixels[1] < 1)
        throw std::invalid_argument("a size looks like 720x1280");
    stage_.setWindow({pixels[0], pixels[1]});
}

Viewer::~Viewer()
{
    app.reset();
}

Stage& Viewer::stage()
{
    if (!opened_) {
        opened_ = true;
        open();
    }
    return stage_;
}

void Viewer::open()
{
    stage_.show(std::make_unique<Scene>());
    stage_.advance(0);
    app.reset();
    app = std::make_unique<MyApp>();
    NetworkNews::unreachable = nullptr; // or views would report that there is no server
    Random::seed(1);
    show();
    play(1);
}

void Viewer::show()
{
    auto look = Look::all().find(name_);
    const bool isLayout = name_.rfind("layout/", 0) == 0;
    if (look == Look::all().end() && !isLayout)
        throw std::invalid_argument("there is no view named " + name_ + "; --list tells all");
    Scene* scene = stage_.show(std::make_unique<Scene>(name_));
    stage_.advance(0);
    if (isLayout)
        scene->add(LayoutFile::load(name_));
    else
        look->second(*scene);
}

void Viewer::measure(float seconds)
{
    stage();
    double start = milliseconds();
    show();
    stage_.advance(kFrame);
    screen_.draw(stage_);
    printf("opens in %.2f ms", milliseconds() - start);
    double playing = 0, drawing = 0, most = 0;
    const int frames = std::max(int(std::ceil(seconds / kFrame)), 1);
    for (int frame = 0; frame < frames; ++frame) {
        start = milliseconds();
        stage_.advance(kFrame);
        const double played = milliseconds();
        screen_.draw(stage_);
        const double drawn = milliseconds();
        playing += played - start;
        drawing += drawn - played;
        most = std::max(most, drawn - start);
    }
    printf(", then takes %.2f ms a frame and %.2f ms to draw it, together %.2f at most\n", playing / frames,
           drawing / frames, most);
}

void Viewer::play(float seconds)
{
    stage();
    ::play(seconds);
}

void Viewer::tap(const std::string& target)
{
    stage();
    if (const Node* node = stage_.scene()->find<Node>(target))
        ::tap(*node);
    else if (const auto place = numbers(target); place.size() == 2)
        ::tap(Vec2{place[0], place[1]});
    else
        throw std::invalid_argument("there is no node named " + target);
    play(0.5f);
}

void Viewer::drag(const std::vector<float>& path)
{
    if (path.size() != 4)
        throw std::invalid_argument("a drag takes two points: X,Y,X2,Y2");
    stage();
    Vec2 from{path[0], path[1]}, way = Vec2{path[2], path[3]} - from;
    stage_.touchBegan(0, from);
    for (float share = 0.1f; share < 1.05f; share += 0.1f) {
        stage_.touchMoved(0, from + way * share);
        play(kFrame);
    }
    stage_.touchEnded(0, from + way);
    play(0.5f);
}

void Viewer::type(const std::string& text)
{
    if (!stage().textTarget())
        throw std::invalid_argument("no field has the keyboard: tap one first");
    stage_.textTarget()->typeText(text);
}

void Viewer::save(const std::string& file)
{
    stage();
    const std::string path = std::filesystem::absolute(file); // a relative path would lead to the client's own files
    if (!picture().savePng(path))
        throw std::runtime_error("cannot write " + path);
    printf("%s\n", path.c_str());
    saved_ = true;
}
