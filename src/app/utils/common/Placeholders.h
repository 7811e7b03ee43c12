#pragma once

#include <map>
#include <string>

/// Fills the markers of a text: `fillMarkers(text, {{"NAME", name}})` puts the name wherever "@NAME@" stands. Values
/// are taken as they are, also when they hold a marker themselves. With a name that goes its `ownWay`, the text reads
/// from the side that the player reads from, whatever it begins with.
std::string fillMarkers(const std::string& text, const std::map<std::string, std::string>& values);

/// A name as a sentence takes it: it reads its own way, and leaves the words and numbers around it where they are.
std::string ownWay(const std::string& name);

/// Stands before a text, and nobody sees it: the text reads from the side that the player reads from.
std::string readingMark();

/// For the few texts that have a "%s" or "%d" instead.
std::string fillFormat(const std::string& text, const std::string& value);
std::string fillFormat(const std::string& text, long long value);
