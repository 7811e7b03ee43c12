/*
 * Writes a particle style to a file, lets a node made from it run for a known time, and compares
 * the number of living particles and some pixels with what rate, life and speed predict.
 */
#include "engine/nodes/Particles.h"
#include "tests/support/PictureTest.h"
#include "tests/support/TemporaryFiles.h"

namespace {

class ParticlesTest : public PictureTest {
protected:
    Particles* sparks(const std::string& style)
    {
        // The file has to be there before the node is made. The name passed to the node leads to
        // it although the folders differ.
        files.write("particles/yahtzee/sparks.xml", style);
        return scene->add<Particles>("yahtzee_sd/animate/sparks");
    }

    TemporaryFiles files;
};

TEST_F(ParticlesTest, TheyComeAtTheirRateLiveTheirTimeAndStayWhereTheFingerWas)
{
    auto* sparks = this->sparks(R"(<Particles rate="30" life="0.5" speed="0" size="10" color="#ff0000"/>)");
    sparks->setScale(1.5f);
    sparks->setPosition(20, 50);
    advance(0.4f);
    EXPECT_NEAR(sparks->count(), 12, 1);
    sparks->setPosition(70, 50);
    advance(0.2f);
    // Those born in the first 0.1 s are gone by now. At 30 a second, 0.5 s of life leaves 15: nine
    // at the old place and six at the new.
    EXPECT_NEAR(sparks->count(), 15, 1);
    Image image = picture();
    EXPECT_EQ(at(image, 20, 50), Color(255, 0, 0));
    EXPECT_EQ(at(image, 26, 50), Color(255, 0, 0)) << "15 wide";
    EXPECT_EQ(at(image, 29, 50), Color(0, 0, 0));
    EXPECT_EQ(at(image, 70, 50), Color(255, 0, 0));
    advance(0.5f);
    EXPECT_EQ(shown(20, 50), Color(0, 0, 0));
}

TEST_F(ParticlesTest, TheyFlyTheirWay)
{
    auto* sparks = this->sparks(
        R"(<Particles rate="10" life="9" direction="90" speed="100" gravity="0 -100" size="8" color="#00ff00"/>)");
    sparks->setPosition(0, 60);
    advance(0.6f);
    // The first came after 0.1 s: now it is 50 to the right and has fallen by about 12.
    EXPECT_EQ(shown(50, 47), Color(0, 255, 0));
    // Direction 90 points to the right, and this is where the first one would be without gravity.
    EXPECT_EQ(shown(50, 60), Color(0, 0, 0));
}

TEST_F(ParticlesTest, AFileThatIsMissingOrDamagedShowsNothing)
{
    for (const char* style : {"<Particles", "<Animation/>"}) {
        auto* none = sparks(style);
        advance(0.5f);
        EXPECT_EQ(none->count(), 0u);
    }
    scene->add<Particles>("missing");
    picture();
}

} // namespace
