#pragma once

#include <string>

/// Says where the client writes, and where it reads: what updates have brought, then what it came with. Before all
/// else.
void findFiles(const std::string& writableFolder);

/// Takes the client from nothing to its first scene: asks the host what to open, chooses the design size, and shows the
/// asset update in production mode or else starts the application. The stage and `config` must be there.
void startUp();

/// The design size for an orientation: 2 is landscape, anything else portrait.
void chooseDesign(int orientation);
