#pragma once

class Node;

/// The back key: does nothing, runs the running scene's own way out, or asks whether to leave the game. Returns the
/// question that it showed by itself.
Node* endToQelHandle();

/// Leaves the client: on iOS when the host lets it go, elsewhere at once.
void endToQelHallHandle();
