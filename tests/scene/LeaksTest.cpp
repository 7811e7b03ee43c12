#include "engine/io/Files.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/render/Pictures.h"
#include "engine/render/Snapshot.h"
#include "engine/ui/Button.h"
#include "support/StageTest.h"

namespace {

/// A popup as the games open them. It uses all that may keep a node alive.
class Popup : public Node {
protected:
    void onEnter() override
    {
        Node* league = add(LayoutFile::load("layout/test/League.csb"));
        league->find<Button>("btn_close")->onClick = [this] { remove(); };
        auto* gold = add<Label>("0");
        every(0.5f, [gold] { gold->setText("1"); });
        Stage::get().events().listen("gold changed", *this, [gold](const Event&) { gold->setText("2"); });
        run(forever(sequence(scaleTo(0.5f, 1.1f), scaleTo(0.5f, 1))));
        add<Sprite>(Snapshot({64, 64}).frame());
        add<Puppet>("animate/test/Pet.skel")->play("idle");
    }
};

class LeaksTest : public StageTest {
protected:
    LeaksTest()
    {
        Files::setRoots({"res", "build/assets"});
        Pictures::releaseAll(); // else a picture of an earlier test might be released while this test counts
    }

    struct Counts {
        size_t nodes, textures, listeners, timers, acting;

        bool operator==(const Counts& o) const
        {
            return nodes == o.nodes && textures == o.textures && listeners == o.listeners && timers == o.timers &&
                   acting == o.acting;
        }
        friend std::ostream& operator<<(std::ostream& out, const Counts& c)
        {
            return out << c.nodes << " nodes, " << c.textures << " textures, " << c.listeners << " listeners, "
                       << c.timers << " timers, " << c.acting << " with actions";
        }
    };
    Counts count() const
    {
        return {Node::count(), Texture::count(), stage.events().size(), stage.scheduler().size(), stage.actingCount()};
    }
};

TEST_F(LeaksTest, TenThousandViewsLeaveNothingBehind)
{
    Counts before{}, open{};
    for (int i = 0; i <= 10000; ++i) {
        auto* popup = scene->add<Popup>();
        advance(1 / 30.0f);
        open = count();
        tap(popup->find<Button>("btn_close"));
        stage.advance(0.5f); // so that the next tap does not come too soon
        if (i == 0)
            before = count(); // the files that the first popup has loaded stay
    }
    advance(1 / 30.0f);
    EXPECT_EQ(count(), before);
    EXPECT_GT(open.nodes, before.nodes + 20);
    EXPECT_EQ(open.textures, before.textures + 1);
}

} // namespace
