/*
 * Runs a scene that a subclass draws with SFML into a texture off the screen. Without WITH_SFML it
 * declares nothing, so its users need the same condition.
 */
#pragma once

#ifdef WITH_SFML

#include "bench/Contest.h"

#include <SFML/Graphics.hpp>

/// The font from which our "fonts/bold.ttf" has its Latin letters.
constexpr const char* kFontFile = "/usr/share/fonts/opentype/dosis/Dosis-ExtraBold.otf";

class SfmlContestant : public Contestant {
public:
    SfmlContestant() { picture_.create(kWidth, kHeight); }
    void frame(int number) final
    {
        picture_.clear();
        draw(number, picture_);
        // Finishes the texture; without it `save` could not count on the frame being there.
        picture_.display();
    }
    void save(const std::string& path) final { picture_.getTexture().copyToImage().saveToFile(path); }

protected:
    virtual void draw(int number, sf::RenderTarget& target) = 0;

private:
    sf::RenderTexture picture_;
};

#endif
