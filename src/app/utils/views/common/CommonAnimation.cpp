#include "app/utils/views/common/CommonAnimation.h"

#include "app/utils/common/KW.h"

namespace {

std::string fileOf(const std::string& name)
{
    return "common/animate/" + name + "/" + name + ".ExportJson";
}

} // namespace

void CommonAnimation::load(const std::string& name, std::function<void(std::unique_ptr<Puppet>)> created)
{
    Puppet::loadInBackground(fileOf(name), [=](bool loaded) {
        if (loaded)
            created(std::make_unique<Puppet>(fileOf(name)));
    });
}

void CommonAnimation::cartoonPlay(const Ref<Node>& node, const std::string& name, Callback created, Callback completed,
                                  int movement, bool holdBack)
{
    if (name.empty())
        return;
    load(name, [=](std::unique_ptr<Puppet> puppet) {
        if (!node)
            return;
        constexpr const char* kField = "armature_";
        KW::remove(node->child(kField));
        Puppet* armature = node->add(std::move(puppet));
        armature->setName(kField);
        armature->setHandler([completed](Puppet& armature, Puppet::Moment moment, const std::string&) {
            if (moment == Puppet::Moment::Completed && completed)
                completed(armature);
        });
        if (movement == 1 && !holdBack)
            armature->play(1);
        if (created)
            created(*armature);
    });
}

std::unique_ptr<Puppet> CommonAnimation::actionZSJYang()
{
    auto sheep = std::make_unique<Puppet>("common/animate/yang/yang.skel");
    sheep->play("jump", Puppet::Loop::Forever, 1);
    return sheep;
}

void CommonAnimation::shine(const Ref<Node>& node, Color own)
{
    if (!node)
        return;
    auto tint = [node = node.get()](Color color) { return call([=] { node->setColor(color); }); };
    const Action flash = sequence(tint({255, 0, 0}), wait(0.1f), tint(own));
    node->run(sequence(repeat(sequence(flash, wait(0.1f)), 3), flash));
}
