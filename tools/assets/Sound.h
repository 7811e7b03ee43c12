#pragma once

#include <string>
#include <vector>

/// One line of a sound file, "name: recipe" or "name -6: recipe". The recipe is what sox takes after the name of a
/// file; all sounds come out equally loud, this one so many decibels louder or softer.
struct Sound {
    std::string name;
    double loudness = 0;
    std::string recipe;
    int line = 0;
};

/// Lines that begin with a space go on with the recipe above, those with # are remarks. `file` is named in messages.
std::vector<Sound> readSounds(const std::string& text, const std::string& file);
/// The content of the mp3.
std::string makeSound(const Sound& sound, const std::string& file);
