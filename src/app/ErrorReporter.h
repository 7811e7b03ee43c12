#pragma once

#include "engine/base/Errors.h"

#include <functional>

/// From now on, every uncaught error is logged and, the first time that its message comes up in this run, handed to the
/// running scene, which gets back in step with its server, and reported: to the server on a phone, to the error log on the
/// desktop.
void installErrorReporter();

/// How a report reaches the server. The request layer sets it.
void setErrorPost(std::function<void(const std::string& text)> post);
