#include "app/CommandLine.h"

#include "engine/io/Options.h"

std::optional<int> CommandLine::read(int count, char** words)
{
    const std::vector<Option> options{
        {"--server", "NUMBER", "the server of res/config/client.json to log in to", into(server)},
        {"--no-host", "", "nobody answers in the place of the host app, which takes payments and shows adverts",
         into(isHostAway)},
        {"--log", "", "shows errors and messages over the scene", into(showsLog)},
        {"--report-first-picture", "", "logs when the first picture shows", into(reportsFirstPicture)},
    };
    return takeOptions("Starts the client: client [OPTION]...", options, count, words);
}
