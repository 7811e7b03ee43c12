#pragma once

#include <string>

/// Pictures come and go, and their memory with them. Before the first one.
void keepMemoryTogether();

/// Says where the client writes, and where it reads what it came with. Before all else.
void findFiles(const std::string& writableFolder);

/// Makes the application object and runs it. Only now do files that updates have brought stand in for the client's own:
/// whatever is wrong with them, the next start still reaches the next update.
void startApplication();

/// Takes the client from nothing to its first scene: asks the host what to open, chooses the design size, and shows the
/// asset update in production mode or else starts the application. The stage and `config` must be there.
void startUp();

/// The design size for an orientation: 2 is landscape, anything else portrait.
void chooseDesign(int orientation);
