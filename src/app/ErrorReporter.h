#pragma once

/// Sets what becomes of uncaught errors. All are logged. When an error's message comes up for the first time, an online
/// match on the screen also connects anew for its state, and the error is reported: to the web server on a phone, to
/// the error log on the desktop.
void installErrorReporter();
