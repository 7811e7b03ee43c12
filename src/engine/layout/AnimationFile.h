#pragma once

#include "engine/layout/Blueprint.h"
#include "engine/layout/Movement.h"

#include <memory>

struct AnimationFile {
    /// Opens a file, or returns null when it is missing or damaged. It is read once and kept.
    static std::shared_ptr<const AnimationFile> open(const std::string& file);
    /// Reads the file anew, without keeping it, and notes in `findings` what is wrong with it.
    static std::shared_ptr<const AnimationFile> read(const std::string& file, Findings& findings);
    static void release(const std::string& file);

    /// Finds an animation's file by the name that the client uses: "yahtzee_sd/animate/pet/vexo/vexo.skel" is
    /// "animate/yahtzee/pet/vexo.xml". For an animation that is loaded, "vexo" is enough.
    static std::string nameFor(const std::string& clientName);

    const Movement* movement(const std::string& name) const;

    std::string name;
    Blueprint figure;
    std::vector<Movement> movements;
    std::vector<std::string> sheets;

private:
    void add(Movement movement);
};
