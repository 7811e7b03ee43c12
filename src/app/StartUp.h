#pragma once

#include <string>

/// Makes the C library give back the memory of large pictures as soon as they are released. Call it before the first
/// picture.
void keepMemoryTogether();

/// Sets the folder where the client writes, and the folders of the files that it came with. Call it before any file is
/// read.
void findFiles(const std::string& writableFolder);

/// Makes the application object and runs it. Files from updates replace the client's own only from here on, so that a
/// faulty update cannot keep the client from updating at its next start.
void startApplication();

/// Takes the client from nothing to its first scene: asks the host app what to open, chooses the design size, and shows
/// the asset update in production mode or else starts the application. The stage and `config` must be there.
void startUp();

/// Sets the design size for an orientation: 2 is landscape, anything else portrait.
void chooseDesign(int orientation);
