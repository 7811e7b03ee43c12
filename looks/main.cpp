#include "config/Config.h"
#include "engine/io/Files.h"
#include "engine/render/PictureReader.h"
#include "looks/Gallery.h"
#include "looks/Look.h"
#include "looks/TextFaults.h"
#include "looks/TouchFaults.h"
#include "looks/Viewer.h"
#include "looks/WindowFaults.h"

#include <cstdio>
#include <cstring>
#include <sstream>
#include <stdexcept>

namespace {

constexpr const char* kHelp = R"(Opens a view without a window and writes a picture of it.

  tools/look NAME [options, carried out in order]
  tools/look --list      what there is to look at; besides, NAME may be a layout: layout/ludo/Layer_Alert
  tools/look --all FOLDER [PREFIX]
                         all views on four screens in five languages, a sheet of pictures for each game, and what is
                         wrong with their texts
  tools/look --texts [PREFIX]
                         the same without pictures
  tools/look --touches [PREFIX]
                         what a finger easily misses, since other things stand too close; pieces on a board have to
  tools/look --windows [PREFIX]
                         what does not follow when the window changes its shape
  All may be narrowed down: --lang ar,in --size 540x1280

  --sheet ludo/game      loads a sheet of pictures for it
  --lang en|ar|cn|in|tw  interface language; after another option it changes while the scene stands
  --game ID              the game that the host started (1 dice, 2 Ludo, 3 Baloot, 4 draw-and-guess, 5 spy)
  --size 720x1280        screen in pixels
  --wait SECONDS         lets the stage play (at first it plays 1 s)
  --tap NAME | X,Y       taps a node or a point in design points
  --drag X,Y,X2,Y2
  --type TEXT            into the field that has the keyboard
  --measure SECONDS      opens the view once more, lets it play, and tells what that costs the main thread
  -o FILE                writes the picture (look.png); may be given several times along the way
)";

void list()
{
    for (const auto& [name, look] : Look::all())
        printf("%s\n", name.c_str());
}

std::vector<std::string> partsOf(const std::string& list)
{
    std::vector<std::string> parts;
    std::istringstream in(list);
    for (std::string part; std::getline(in, part, ',');)
        parts.push_back(part);
    return parts;
}

GalleryChoice readChoice(const std::vector<std::string>& words)
{
    GalleryChoice choice;
    choice.findFaults = [](Viewer& viewer) { return findTextFaults(*viewer.stage().scene()); };
    for (size_t i = 0; i < words.size(); ++i)
        if (words[i] == "--lang" && i + 1 < words.size())
            choice.languages = partsOf(words[++i]);
        else if (words[i] == "--size" && i + 1 < words.size())
            choice.screens = partsOf(words[++i]);
        else
            choice.prefix = words[i];
    return choice;
}

int run(int count, char** words)
{
    if (count < 2 || !strcmp(words[1], "--help")) {
        fputs(kHelp, stdout);
        return 0;
    }
    const std::string name = words[1];
    if (name == "--list") {
        list();
        return 0;
    }
    PictureReader::pace = PictureReader::Pace::AtOnce; // or a picture would depend on how fast the machine loads
    Files::setRoots({"res", "build/assets"});
    Files::setWritableFolder("build/look-files");
    config = Config::load(1);
    config.SHOW_FPS = false;                                               // true would also log all messages
    config.SERVER_URL = config.URL_HEAD_ICON_FILE = "http://127.0.0.1:1/"; // an address without a server
    if (name == "--texts")
        return showGallery(readChoice({words + 2, words + count}), "") > 0;
    if (name == "--touches") {
        GalleryChoice choice = readChoice({words + 2, words + count});
        choice.findFaults = [](Viewer& viewer) { return findTouchFaults(*viewer.stage().scene()); };
        return showGallery(choice, "") > 0;
    }
    if (name == "--windows") {
        GalleryChoice choice = readChoice({words + 2, words + count});
        choice.findFaults = findWindowFaults;
        return showGallery(choice, "") > 0;
    }
    if (name == "--all" && count == 2)
        throw std::invalid_argument("--all needs a folder for its pictures");
    if (name == "--all")
        return showGallery(readChoice({words + 3, words + count}), words[2]) > 0;
    Headless screen;
    Viewer viewer(screen, name);
    for (int i = 2; i + 1 < count; i += 2)
        viewer.carryOut(words[i], words[i + 1]);
    if (count % 2)
        throw std::invalid_argument(std::string("what about ") + words[count - 1] + "?");
    if (!viewer.saved())
        viewer.save("look.png");
    return 0;
}

} // namespace

int main(int count, char** words)
{
    try {
        return run(count, words);
    } catch (const std::exception& error) {
        fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
