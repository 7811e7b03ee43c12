#pragma once

/// Sets what becomes of uncaught errors. All are logged. An error with a new message also makes a match on the screen
/// get back in step with its server, and is reported: to the web server on a phone, to the error log on the desktop.
void installErrorReporter();
