#include "Builder.h"
#include "SvgRenderer.h"

#include <cstdio>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <sys/file.h>

namespace {

const char* const kUsage =
    "asset_builder ART OUTPUT               brings the folder OUTPUT in step with the folder ART\n"
    "asset_builder --look ART NAME.svg PNG  draws a whole sheet as it lies in the file\n";

/// Two builds may want the same folder at the same time.
bool build(const std::string& art, const std::string& output)
{
    std::filesystem::create_directories(output);
    const int lock = open((output + "/.lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
    if (lock < 0 || flock(lock, LOCK_EX) != 0)
        throw std::runtime_error("cannot write to " + output);
    return Builder(art, output).run();
}

void look(const std::string& art, const std::string& name, const std::string& png)
{
    SourceFolder folder(art);
    Sources sources(folder);
    std::ofstream file(png, std::ios::binary);
    if (!(file << encodePng(renderSvg(SvgExpander(sources, name).whole(), 1))))
        throw std::runtime_error("cannot write " + png);
}

} // namespace

/// For builds that look for leaks: fonts stay loaded to the end.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libfontconfig";
}

int main(int count, char** arguments)
{
    const std::vector<std::string> words(arguments + 1, arguments + count);
    try {
        if (words.size() == 2)
            return build(words[0], words[1]) ? 0 : 1;
        if (words.size() == 4 && words[0] == "--look") {
            look(words[1], words[2], words[3]);
            return 0;
        }
        fputs(kUsage, stderr);
    } catch (const std::exception& fault) {
        fprintf(stderr, "%s\n", fault.what());
    }
    return 1;
}
