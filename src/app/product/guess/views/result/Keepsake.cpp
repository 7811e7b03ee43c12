#include "app/product/guess/views/result/Keepsake.h"

#include "app/Platform.h"
#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/product/guess/views/canvas/PictureView.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Layout.h"
#include "app/utils/views/common/AlertView.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/nodes/NineSlice.h"
#include "engine/scene/Stage.h"

namespace guess {

namespace {

constexpr const char* kFile = "guess_save.png";
constexpr int kPicture = 3;
/// The number of a shared picture's title among the host app's texts.
constexpr const char* kTitle = "105";
constexpr float kAfterGiving = 0.5f;

} // namespace

Keepsake::Keepsake(Node& scene, Node& picture, float cut) : scene_(scene)
{
    const Vec2 place = picture.position(), anchor = picture.anchor();
    picture.setAnchor({0, 0});
    picture.setPosition(0, -cut);
    Snapshot snapshot({picture.size().width, picture.size().height - cut}, Stage::get().pixelsPerPoint());
    snapshot.draw(picture);
    picture.setAnchor(anchor);
    picture.setPosition(place);
    const std::string path = Files::writableFolder() + kFile;
    if (snapshot.image() && snapshot.image().savePng(path))
        file_ = path;
}

void Keepsake::say(const char* key) const
{
    AlertView::toast(GuessConfigHelp::getTip(key));
}

void Keepsake::save() const
{
    if (file_.empty())
        return say("GUESS_TIP23");
    Platform::saveToAlbum(file_, whileAlive(&scene_, [self = *this] { self.say("GUESS_SAVE_SUCCESS"); }));
}

void Keepsake::share() const
{
    if (file_.empty())
        return say("GUESS_TIP22");
    Platform::Share share;
    share.type = kPicture;
    share.img = json::array({file_}).dump();
    share.title = HostText(kTitle);
    Platform::shareToMoments(share, whileAlive(&scene_, [self = *this](int result) {
                                 delayCallBack(&self.scene_, kAfterGiving, [self, result] {
                                     self.say(result == 1 ? "GUESS_TIP19" : "GUESS_TIP22");
                                 });
                             }));
}

std::unique_ptr<Node> Keepsake::frame(const Picture& picture)
{
    constexpr Size kPage = PictureView::kPage;
    std::unique_ptr<Node> frame = Layout::loadNode("layout/guess/Canvas.csb");
    frame->setSize(kPage);
    frame->find("draw_box")->setVisible(true);
    auto* background = frame->find<NineSlice>("draw_bg");
    if (const PaletteColorConfig* color = GuessConfigHelp::getPaletteColorConfigById(picture.page()))
        background->setPicture("#" + color->palette_icon + ".png");
    auto* strokes = background->add<PictureView>();
    strokes->setPosition(kPage.width / 2, kPage.height / 2);
    strokes->show(picture);
    return frame;
}

} // namespace guess
