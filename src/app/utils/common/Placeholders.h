#pragma once

#include <map>
#include <string>

/// Fills the markers of a text: `fillMarkers(text, {{"NAME", name}})` puts the name wherever "@NAME@" stands. Markers
/// within the values are not filled. If a value comes from ownWay(), the text reads in the direction of the interface
/// language.
std::string fillMarkers(const std::string& text, const std::map<std::string, std::string>& values);

/// Prepares a name for a sentence: the name keeps its own reading direction, and the words and numbers around it stay
/// where they are.
std::string ownWay(const std::string& name);

/// An invisible mark to put before a text, which then reads in the direction of the interface language.
std::string readingMark();

/// Fills the first "%s" or "%d" of a text, which a few texts have instead of markers.
std::string fillFormat(const std::string& text, const std::string& value);
std::string fillFormat(const std::string& text, long long value);
