#include "looks/Gallery.h"

#include "app/Globals.h"
#include "app/Platform.h"
#include "engine/io/Files.h"
#include "engine/io/Preferences.h"
#include "engine/nodes/Label.h"
#include "looks/Look.h"
#include "looks/Viewer.h"

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <exception>
#include <filesystem>
#include <set>
#include <stdexcept>
#include <sys/mman.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace {

constexpr int kPictureHeight = 640, kCaptionHeight = 24, kGap = 8;
constexpr unsigned kLongestSeconds = 120; // a look that takes longer counts as crashed

using Names = std::vector<std::string>;

/// The looks of one group, such as "ludo", on one screen in one language. A process of its own opens them, since some
/// may crash.
struct Page {
    const GalleryChoice* choice;
    std::string game;
    Names looks;
    std::string language;
    std::string screen;

    size_t next = 0;
    pid_t process = 0;
    FILE* notes = nullptr;
    uint8_t* pixels = nullptr; // one picture of all looks, which the process fills

    int pictureWidth() const
    {
        int width = 0, height = 0;
        sscanf(screen.c_str(), "%dx%d", &width, &height);
        return width * kPictureHeight / height;
    }
    int columns() const { return std::min(int(looks.size()), Image::kLongestSide / (pictureWidth() + kGap)); }
    int rows() const { return (int(looks.size()) + columns() - 1) / columns(); }
    int width() const { return columns() * (pictureWidth() + kGap); }
    int height() const { return rows() * (kPictureHeight + kCaptionHeight + kGap); }
    size_t bytes() const { return size_t(width()) * height() * 4; }
};

// ---- In the page's process

Image makeCaption(Headless& screen, const std::string& name, int width)
{
    Stage stage;
    stage.setDesign({float(width), kCaptionHeight}, Stage::Fit::Height);
    stage.setWindow({float(width), kCaptionHeight});
    Scene* scene = stage.show(std::make_unique<Scene>("caption"));
    stage.advance(0);
    scene->add<Label>(name, 15)->setPosition(float(width) / 2, kCaptionHeight / 2);
    return screen.picture(stage);
}

void copy(const Image& image, Page& page, int left, int top)
{
    for (int y = 0; y < image.height; ++y)
        memcpy(page.pixels + (size_t(top + y) * page.width() + left) * 4, image.at(0, y),
               size_t(std::min(image.width, page.pictureWidth())) * 4);
}

void open(Page& page, Headless& screen, const std::string& look)
{
    resetGlobals();
    Platform::reset();
    const int width = page.pictureWidth(), index = int(page.next);
    Image picture;
    {
        Viewer viewer(screen, look);
        viewer.carryOut("--lang", page.language);
        viewer.carryOut("--size", std::to_string(width) + "x" + std::to_string(kPictureHeight));
        for (const std::string& fault : page.choice->findFaults(viewer))
            fprintf(page.notes, "%s: %s\n", look.c_str(), fault.c_str());
        if (page.pixels)
            picture = viewer.picture();
    }
    if (!page.pixels)
        return;
    const int left = index % page.columns() * (width + kGap);
    const int top = index / page.columns() * (kPictureHeight + kCaptionHeight + kGap);
    copy(makeCaption(screen, look, width), page, left, top);
    copy(picture, page, left, top + kCaptionHeight);
}

/// Opens the looks of a page, and notes each one before: when the process crashes, the last one noted has failed.
[[noreturn]] void openAll(Page& page)
{
    const std::string folder = "build/look-files/" + std::to_string(getpid());
    Files::setWritableFolder(folder);
    Preferences::load();
    if (!freopen("/dev/null", "w", stdout) || !freopen("/dev/null", "w", stderr))
        _exit(1);
    Headless screen;
    for (; page.next < page.looks.size(); ++page.next) {
        fprintf(page.notes, "\t%zu\n", page.next);
        fflush(page.notes);
        alarm(kLongestSeconds);
        try {
            open(page, screen, page.looks[page.next]);
        } catch (const std::exception& error) {
            fprintf(page.notes, "%s: fails: %s\n", page.looks[page.next].c_str(), error.what());
        }
    }
    fflush(page.notes);
    std::filesystem::remove_all(folder);
    _exit(0);
}

// ---- In the main process

/// Key: what is wrong with a look; value: the languages and screens where it is wrong.
using Faults = std::map<std::string, std::set<std::string>>;

std::vector<Page> makePages(const GalleryChoice& choice)
{
    std::map<std::string, Names> games;
    for (const auto& [name, look] : Look::all())
        if (name.rfind(choice.prefix, 0) == 0)
            games[name.substr(0, name.find('/'))].push_back(name);
    std::vector<Page> pages;
    for (const auto& [game, looks] : games)
        for (const std::string& language : choice.languages)
            for (const std::string& screen : choice.screens)
                pages.push_back({&choice, game, looks, language, screen});
    return pages;
}

void start(Page& page, bool withPictures)
{
    if (withPictures && !page.pixels)
        page.pixels = static_cast<uint8_t*>(
            mmap(nullptr, page.bytes(), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
    page.notes = tmpfile();
    page.process = fork();
    if (page.process == 0)
        openAll(page);
}

/// Reads what the page's process has noted. Returns false when it has crashed, and looks are left to open.
bool finish(Page& page, int status, Faults& faults)
{
    rewind(page.notes);
    char* line = nullptr;
    size_t room = 0;
    for (ssize_t length; (length = getline(&line, &room, page.notes)) > 0;) {
        const std::string note(line, size_t(length) - 1);
        if (note[0] == '\t')
            page.next = std::stoul(note);
        else
            faults[note].insert(page.language + " " + page.screen);
    }
    free(line);
    fclose(page.notes);
    if (status == 0)
        return true;
    faults[page.looks[page.next] + ": crashes"].insert(page.language + " " + page.screen);
    return ++page.next == page.looks.size();
}

void save(Page& page, const std::string& folder)
{
    Image sheet(page.width(), page.height());
    memcpy(sheet.pixels.data(), page.pixels, page.bytes());
    munmap(page.pixels, page.bytes());
    sheet.savePng(std::filesystem::absolute(folder) / (page.game + "-" + page.screen + "-" + page.language + ".png"));
}

void print(const Faults& faults)
{
    for (const auto& [fault, places] : faults) {
        printf("%s (", fault.c_str());
        for (const std::string& place : places)
            printf("%s%s", &place == &*places.begin() ? "" : ", ", place.c_str());
        printf(")\n");
    }
}

} // namespace

int showGallery(const GalleryChoice& choice, const std::string& folder)
{
    std::vector<Page> pages = makePages(choice);
    if (pages.empty())
        throw std::invalid_argument("no view's name begins with " + choice.prefix + "; --list tells all");
    if (!folder.empty())
        std::filesystem::create_directories(folder);
    Faults faults;
    size_t started = 0, running = 0;
    while (running > 0 || started < pages.size()) {
        if (started < pages.size() && running < std::thread::hardware_concurrency()) {
            start(pages[started++], !folder.empty());
            ++running;
            continue;
        }
        int status = 0;
        const pid_t ended = wait(&status);
        Page& page = *std::find_if(pages.begin(), pages.end(), [&](const Page& one) { return one.process == ended; });
        if (!finish(page, status, faults)) {
            start(page, !folder.empty());
            continue;
        }
        --running;
        if (!folder.empty())
            save(page, folder);
    }
    print(faults);
    return int(faults.size());
}
