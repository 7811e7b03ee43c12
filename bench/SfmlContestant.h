#pragma once

#ifdef WITH_SFML

#include "bench/Contest.h"

#include <SFML/Graphics.hpp>

class SfmlContestant : public Contestant {
public:
    SfmlContestant() { picture_.create(kWidth, kHeight); }
    void frame(int number) final
    {
        picture_.clear();
        draw(number, picture_);
        picture_.display();
    }

protected:
    virtual void draw(int number, sf::RenderTarget& target) = 0;

private:
    sf::RenderTexture picture_;
};

#endif
