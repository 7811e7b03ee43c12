#pragma once

/// Shows the art of the launched game while its files are brought up to date, and then starts the application. It tries
/// for as long as it takes; two quick presses of the back key close the client.
void showUpdateScene();
