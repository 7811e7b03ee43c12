#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "bench/ProjectFiles.h"
#include "config/Config.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Stage.h"
#include "tests/support/SpyPlayer.h"

#include <cstdio>
#include <cstdlib>

namespace {

constexpr int kGames = 250;

/// Lets three clients and some made-up players play over lines that break now and then. Returns false when a client's
/// game has differed from the server's.
bool play(Stage& stage, int hid, int games)
{
    server::DevServer server;
    server.lobby.isStrange = true;
    Scene& scene = *stage.show(std::make_unique<Scene>("games"));
    std::vector<std::unique_ptr<SpyPlayer>> people;
    for (const char* name : {"layla", "omar", "nur"})
        people.push_back(std::make_unique<SpyPlayer>(server, scene, name, hid));
    int breaks = 0;
    while (people[0]->games < games && people[0]->problems.empty()) {
        const bool isCut = Random::whole(1, 400) == 1;
        breaks += isCut;
        server.trouble.breakAfterSent = isCut ? 0 : server::Trouble::kNever;
        for (const auto& person : people)
            person->act();
        server.advance(0.1);
        stage.advance(0.1f);
    }
    std::string problems;
    for (const auto& person : people)
        problems += person->problems;
    printf("hall %d: %d games, %d won by spies, %d lost connections, %d refusals\n%s", hid, people[0]->games,
           people[0]->spiesWon, breaks, people[0]->table->refusals(), problems.c_str());
    fflush(stdout);
    return problems.empty();
}

} // namespace

/// Plays the spy game without a screen, in rooms of all kinds. The argument: how many games to play in each.
int main(int count, char** words)
{
    findProjectFiles();
    const int games = count > 1 ? std::atoi(words[1]) : kGames;
    Platform::gameId = GAME_SPY_ID;
    config.SHOW_FPS = false;
    Stage stage;
    app = std::make_unique<MyApp>();
    bool adds = true;
    for (int hid : {spy::SixWriters, spy::EightWriters, spy::SixVoices, spy::EightVoices})
        adds &= play(stage, hid, games);
    app.reset();
    return adds ? 0 : 1;
}
