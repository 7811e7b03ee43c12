#pragma once

#include "engine/base/Geometry.h"
#include "engine/render/Texture.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

/// A piece of a texture that is drawn as one picture. Whoever shows it keeps it, so it goes on showing after its sheet
/// has been released.
struct Frame {
    TexturePtr texture;
    /// The piece, in texels from the upper left corner of the texture.
    Rect area;
    /// The size of the picture in design points, with the transparent border that the sheet left out.
    Size size;
    /// Lower left corner of `area` within `size`, in design points.
    Vec2 offset;
    /// Texels per design point.
    float density = 1;
    /// The part that stretches, in design points from the upper left corner; empty when the whole picture does.
    Rect middle;
};
using FramePtr = std::shared_ptr<const Frame>;

inline bool isAwaited(const FramePtr& frame)
{
    return frame && !frame->texture->isThere();
}

/// All loaded pictures: sheets with named frames, and single files. A picture that does not exist is a normal case and
/// gives null. Paths are accepted with and without "res/" in front, and as full paths.
class Pictures {
public:
    /// Whether a picture is shown now, or may be later. In both cases a large picture has its size at once, and its
    /// pixels soon: see PictureReader.
    enum class Haste { Now, Ahead };

    /// Finds a picture: "#name.png" is a frame of a loaded sheet, anything else a file.
    static FramePtr find(const std::string& picture);
    static void readAhead(const std::string& file);

    /// Makes the frames of a sheet known. When two sheets have a frame of the same name, the one in the sheet loaded
    /// last is used. Loading a sheet again costs nothing.
    static bool loadSheet(const std::string& path, Haste haste = Haste::Now);
    static void releaseSheet(const std::string& path);
    /// Whether the sheet has been loaded, with its pixels.
    static bool sheetLoaded(const std::string& path);
    /// A frame by its name, without "#".
    static FramePtr frame(const std::string& name);

    static bool fileLoaded(const std::string& path);
    /// Forgets a file, so that the next use reads it again. For sheet textures, use releaseSheet.
    static void releaseFile(const std::string& path);
    /// What is loaded and how much memory it takes, a line each.
    static std::string report();
    static void releaseAll();
    /// Reads all that is loaded once more, for a graphics system that has lost its textures.
    static void readAgain();
};
