#pragma once

#include <string>

class Node;

/// The sheets that nodes take their pictures from. A sheet stays for a while after its last node has gone, so that a
/// view opens at once when it is opened again.
class Sheets {
public:
    /// Loads the sheets ("ludo/game common/kit") unless they are there, and keeps them as long as the node lives.
    static void use(Node& node, const std::string& names);
    static void readAhead(const std::string& names);

    /// The file that is used for a sheet of this name now: games and languages may have their own.
    static std::string (*fileOf)(const std::string& name);
    /// To be called when fileOf() has changed: loads the new files of the sheets in use. Nodes that exist keep their
    /// old pictures.
    static void exchange();
};
