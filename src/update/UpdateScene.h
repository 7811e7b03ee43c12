#pragma once

/// Shows the art of the launched game while its files are brought up to date, and then, on phones, starts the
/// application. A failed download is tried again until it succeeds.
void showUpdateScene();
