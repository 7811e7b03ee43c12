#pragma once

/// From now on, every uncaught error is logged and, the first time that its message comes up in this run, handed to the
/// running scene, which gets back in step with its server, and reported: to the server on a phone, to the error log on
/// the desktop.
void installErrorReporter();
